import { OrrinMobile, player } from '../../../application';
import { formatFull } from '../../../application/formatting/number-formats';
import { inlineCard } from '../../../application/navigation/screens';
import { gainsOf } from '../../../shell';
import { flagIn, numberIn } from '../../../views/server-values';
import type { ArenaFight } from '../../answers';
import {
  BaseWarsBattleResponse,
  type FighterDetails,
  type Spoils,
} from '../../family/result/base-wars-battle-response';

/** Texts for the codes of refused attacks. For other codes, the server's message is shown. */
const REASONS: Record<
  number,
  | 'arena_inactive'
  | 'eliminated'
  | 'invalid_target'
  | 'cant_attack_def_mode'
  | 'target_unavailable'
  | 'attack_throttled'
> = {
  2: 'arena_inactive',
  4: 'eliminated',
  5: 'invalid_target',
  7: 'invalid_target',
  9: 'cant_attack_def_mode',
  10: 'target_unavailable',
  11: 'attack_throttled',
};
const OUT_OF_STAMINA = 14;
const UNCONSCIOUS = 15;

export class BattleArenaBattleResponse extends BaseWarsBattleResponse {
  protected fighterDetails({ our_alive }: NonNullable<ArenaFight['view']>): FighterDetails {
    const state = this.getText(flagIn(our_alive) === false ? 'battle_arena.unconscious' : 'battle_arena.alive');
    return { user: `${this.getText('battle_arena.status')} ${state}` };
  }

  protected spoils({ data = {} }: ArenaFight): Spoils {
    const { winner, kill_opp, score, xp, stamina, health_lost } = data;
    const title = flagIn(winner) ? (flagIn(kill_opp) ? 'death_blow' : 'you_win') : 'you_lose';
    return {
      title: this.getText(`battle_arena.${title}`),
      main_gain: `+${formatFull(score)}`,
      unit: this.getText('battle_arena.score'),
      gains: gainsOf(['other', xp, 'XP'], ['stamina', -numberIn(stamina)], ['health', -numberIn(health_lost)]),
    };
  }

  protected handleErrorCode(code: number, { msg, r_ts }: ArenaFight): void {
    const reason = REASONS[code];
    // A refill doesn't help if the attack needs more stamina than the player can hold.
    const canRefill = this.parent.stamina <= numberIn(player().get('st_max') ?? Infinity);
    if (code === OUT_OF_STAMINA && canRefill) inlineCard().render('no_stamina');
    else this.showRefusal(reason ? this.getText(`battle_arena.${reason}`) : msg);
    if (code === UNCONSCIOUS) this.notify('render_respawning', { r_ts });
  }

  protected logAttack(): void {
    OrrinMobile.logAnalyticsEvent('arena', { action: 'attack' });
  }
}
