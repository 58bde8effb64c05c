import { OrrinMobile } from '../../../application';
import { gain } from '../../../shell';
import { flagIn } from '../../../views/reading';
import type { ArenaFight } from '../../answers';
import { BaseWarsBattleResponse, type Lines, type Spoils } from '../../family/result/base-wars-battle-response';

export class BattleArenaBattleResponse extends BaseWarsBattleResponse {
  protected lines({ our_alive }: NonNullable<ArenaFight['view']>): Lines {
    return { user: this.getText(flagIn(our_alive) === false ? 'battle_arena.unconscious' : 'battle_arena.alive') };
  }

  protected spoils({ data = {} }: ArenaFight): Spoils {
    const { winner, kill_opp, score = 0, xp = 0, stamina = 0, health_lost = 0 } = data;
    const title = flagIn(winner) ? (flagIn(kill_opp) ? 'death_blow' : 'you_win') : 'you_lose';
    return {
      title: this.getText(`battle_arena.${title}`),
      most: `+${score}`,
      unit: this.getText('battle_arena.score'),
      gains: [gain('other', xp, 'XP'), gain('stamina', -stamina), gain('health', -health_lost)],
    };
  }

  protected handleErrorCode(_code: number, { msg = '' }: ArenaFight): void {
    this.tell('render_msg', msg);
  }

  protected logAttack(): void {
    OrrinMobile.logAnalyticsEvent('arena', { action: 'attack' });
  }
}
