import type { Markup } from '../../../../framework/names';
import { OrrinMobile } from '../../../application';
import { formatFull } from '../../../application/formatting/number-formats';
import { gainsOf } from '../../../shell';
import { flagIn, numberIn, percentOf } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { GuildFight } from '../../answers';
import {
  BaseWarsBattleResponse,
  type FighterDetails,
  type Spoils,
} from '../../family/result/base-wars-battle-response';
import { healGuild } from '../heal/heal-guild';
import { explainRefusal } from '../refusals';

/** Healing the last percent isn't worth a token. */
const MAX_HEALABLE_PERCENT = 99;

/** The result of an attack. Players can heal their guild here before the next attack. */
@view<FactionWarsBattleResponse>({ events: { 'click .fw_heal_faction': 'healFaction' } })
export class FactionWarsBattleResponse extends BaseWarsBattleResponse {
  protected fighterDetails(view: NonNullable<GuildFight['view']>): FighterDetails {
    const { our_div, our_alive, their_div, their_kill_reward, our_hp, our_max_hp } = view;
    const isAlive = flagIn(our_alive) !== false;
    // A defeated guild respawns by itself and can't be healed.
    const canHeal = isAlive && percentOf(our_hp, our_max_hp) <= MAX_HEALABLE_PERCENT;
    this.$('#fw_heal_faction').toggleClass('fw_heal_faction', canHeal).toggleClass('disabled', !canHeal);
    const divisionOf = (letter = '') => `${this.getText('faction_wars.division')} ${letter}`;
    const status = `${this.getText('faction_wars.faction_status')}: ${this.getText(`faction_wars.${isAlive ? 'active_faction' : 'respawning'}`)}`;
    const reward = `${this.getText('faction_wars.kill_reward')}: ${formatFull(their_kill_reward)} WP`;
    return { user: `${divisionOf(our_div)}\n${status}`, target: `${divisionOf(their_div)}\n${reward}` };
  }

  protected override extraButton(): Markup {
    return this.warMarkup('faction_wars_heal_button_template');
  }

  protected spoils({ data = {} }: GuildFight): Spoils {
    const { winner, kill_opp, points, xp, stamina, token, health_gained, health_lost } = data;
    const title = flagIn(winner) ? (flagIn(kill_opp) ? 'their_flag_is_down' : 'you_win') : 'you_lose';
    return {
      title: this.getText(`faction_wars.${title}`),
      main_gain: `+${formatFull(points)}`,
      unit: this.getText('faction_wars.war_points'),
      gains: gainsOf(
        ['other', xp, 'XP'],
        ['stamina', -numberIn(stamina)],
        ['spent', -numberIn(token), this.getText('faction_wars.tokens')],
        ['health', numberIn(health_gained) || -numberIn(health_lost)],
      ),
    };
  }

  protected handleErrorCode(code: number, fight: GuildFight): void {
    explainRefusal(code, { ...fight, msg: fight.msg || this.getText('faction_wars.unable_to_attack') });
  }

  protected logAttack(): void {
    OrrinMobile.logAnalyticsEvent('war', { action: 'attack' });
  }

  // --- healing

  healFaction(tap: ViewEvent): void {
    healGuild(this, tap, (fight) => this.showHeal(fight));
  }

  /** Shows the result of a heal. The flags still show who won the last attack. */
  private showHeal({ msg, view, data }: GuildFight): void {
    const { points, xp, token, health_gained, stamina } = data ?? {};
    const { our_hp = 0, our_max_hp } = view ?? {};
    // The opponent in this answer may be another guild than the one on the screen, or missing: only update our side.
    if (this.view && our_max_hp) this.showHealth({ ...this.view, our_hp, our_max_hp });
    const spoils = {
      title: this.getText('faction_wars.healed'),
      main_gain: `+${formatFull(health_gained)}`,
      unit: this.getText('faction_wars.hp'),
      gains: gainsOf(
        ['other', points, this.getText('faction_wars.wp')],
        ['other', xp, 'XP'],
        ['stamina', -numberIn(stamina)],
        ['spent', -numberIn(token), this.getText('faction_wars.tokens')],
      ),
    };
    OrrinMobile.playSoundEffect('battle_win');
    this.showSpoils(spoils, msg, 'moss');
  }
}
