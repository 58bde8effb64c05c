import type { Markup } from '../../../../framework/names';
import { addLayer, OrrinMobile } from '../../../application';
import { formatShort } from '../../../application/formatting/number-formats';
import { type Amount, clearDuel, faceOf, markWinner, type OutcomeColor, showOutcome } from '../../../shell';
import { reportLostAnswer } from '../../../views/purchases';
import { flagIn, isEmpty, type Numeric, numberIn, percentOf } from '../../../views/server-values';
import { view } from '../../../views/zep-view';
import type { ArenaFight, GuildFight } from '../../answers';
import { WarBody } from '../war-part';

export type WarFight = ArenaFight | GuildFight;
type FightView = NonNullable<WarFight['view']>;

/** Texts of the panel with the result of an attack. */
export interface Spoils {
  title: string;
  /** The most important gain, in large digits: "+30". */
  main_gain: string;
  unit: string;
  gains: Amount[];
}

/** Text below each fighter's name, such as a guild's division. */
export interface FighterDetails {
  user?: string;
  target?: string;
}

/**
 * Base of the result view: both fighters, the outcome and a button for the next attack. Further attacks on the same
 * target update the open view.
 */
@view<BaseWarsBattleResponse>({
  events: {
    'click #fw_back_to_list': 'backToList',
    'click #fw_swap_attack': 'swapAttack',
    'click #fw_response_results_container': 'dismissResults',
  },
})
export abstract class BaseWarsBattleResponse extends WarBody {
  /** Id of the opponent. */
  private target?: string;
  /** Both fighters as they are now. */
  protected view?: FightView;
  private canAttack = true;

  protected abstract fighterDetails(view: FightView): FighterDetails;
  protected abstract spoils(fight: WarFight): Spoils;
  /** Returns another button, which goes between "Swap" and "Attack". */
  protected extraButton(): Markup | '' {
    return '';
  }
  /** Handles a refused attack. For unknown codes, show the server's message. */
  protected abstract handleErrorCode(code: number, fight: WarFight): void;
  protected abstract logAttack(): void;

  /** Shows the answer to an attack. A refusal without fighters leaves the last result on the screen. */
  override render(fight: WarFight, id: string): void {
    const { view, data } = fight;
    const hasFought = flagIn(fight.txn);
    if (view && !this.isShowing(id)) this.drawSides(view, id);
    const isShown = this.isShowing(id);
    const isTargetBack = this.$('.target.fallen').length > 0 && numberIn(view?.their_hp) > 0;
    if (isShown && (hasFought || isTargetBack)) {
      clearDuel(this.$('.duel'));
      this.hideModal();
    }
    if (view) this.showState(view);
    if (!hasFought) this.explainRefusal(fight);
    else if (data && isShown) this.renderResponse(fight);
    else if (fight.msg) this.parent.renderMsg(fight.msg, flagIn(data?.winner) !== false);
    else reportLostAnswer();
    this.logAttack();
  }

  private isShowing(id: string): boolean {
    return this.target === id && this.el.isConnected;
  }

  backToList(): void {
    this.notify('return_to_target_list');
  }

  swapAttack(): void {
    this.notify('render_chooser');
  }

  /** Hides the result panel. Both fighters slide down into the free space. */
  dismissResults(): void {
    const parts = this.$('.fighter-face > *, .fighter > :is(.verdict, h3, p, .bar)').filter(':visible').get();
    const tops = parts.map((part) => part.getBoundingClientRect().top);
    this.hideModal();
    if (OrrinMobile.shouldDisableAnimations()) return;
    for (const [index, part] of parts.entries()) {
      const distance = (tops[index] ?? 0) - part.getBoundingClientRect().top;
      part.animate({ transform: [`translateY(${distance}px)`, 'none'] }, { duration: 200, easing: 'ease-out' });
    }
  }

  hideModal(): void {
    this.$('#fw_response_results_container').addClass('hide');
  }

  // --- outcome

  protected renderResponse(fight: WarFight): void {
    const hasWon = flagIn(fight.data?.winner) ?? false;
    const hasKilled = hasWon && flagIn(fight.data?.kill_opp);
    const words = { won: this.warText('won'), lost: this.warText(hasKilled ? 'out' : 'lost') };
    markWinner(this.$('.duel'), hasWon ? 'user' : 'target', words);
    if (hasKilled) this.$('.fighter.target').addClass('fallen');
    OrrinMobile.playSoundEffect(hasWon ? 'battle_win' : 'battle_loss');
    this.showSpoils(this.spoils(fight), fight.msg, hasKilled ? 'gold' : hasWon ? 'moss' : 'ember');
  }

  protected showSpoils(spoils: Spoils, msg: string | undefined, mood: OutcomeColor): void {
    this.$('#fw_response_results').html(this.warMarkup('wars_spoils_template', { ...spoils, msg }));
    showOutcome(this.$('#fw_response_results_container'), mood);
  }

  private explainRefusal(fight: WarFight): void {
    const code = Number.parseInt(String(fight.er_code), 10);
    if (Number.isNaN(code)) this.showRefusal(fight.msg);
    else this.handleErrorCode(code, fight);
  }

  protected showRefusal(msg?: string): void {
    this.notify('render_msg', msg || this.getText(`${this.key}.unable_to_attack`));
  }

  /** Shows changes from the header: the player may be hit, knocked out or back while the result is open. */
  syncWithHeader(): void {
    const { canAttack, header_data } = this.parent.header;
    if (!this.view || !this.el.isConnected) return;
    const { our_hp: before } = this.view;
    const our_hp = canAttack ? header_data.health || before : 0;
    const view = { ...this.view, our_hp, our_alive: canAttack };
    const gained = numberIn(our_hp) - numberIn(before);
    const hasChanged = canAttack !== this.canAttack;
    // The message may still say that the player is knocked out.
    if (hasChanged && canAttack) this.parent.hideMsgContainer();
    if (hasChanged || gained < 0) this.showState(view);
    else if (gained) this.showHealth(view);
  }

  // --- drawing

  private drawSides(view: FightView, id: string): void {
    this.target = id;
    const { our_alias, our_img, their_alias, their_img, is_saved } = view;
    const fighters = [
      { side: 'user', name: our_alias, own: true, ...faceOf({ name: our_alias, src: our_img }) },
      {
        side: 'target',
        name: their_alias,
        enid: id,
        is_saved: flagIn(is_saved),
        ...faceOf({ name: their_alias, src: their_img }),
      },
    ];
    this.fill(
      this.warMarkup('wars_battle_response_template', {
        fighters,
        names: { save: 'fw_save_target', drop: 'fw_drop_target' },
        enid: id,
        stamina: this.parent.stamina,
        extra_button_html: this.extraButton(),
      }),
    );
    addLayer(this, { close: this.backToList, leave: () => {}, isScreen: true });
  }

  private showState(view: FightView): void {
    const lines = this.fighterDetails(view);
    this.canAttack = this.parent.header.canAttack;
    this.$('#fw_response_attack').toggleClass('disabled', !this.canAttack);
    this.showHealth(view);
    this.$('.fighter.user > p').text(lines.user ?? '');
    this.$('.fighter.target > p').text(lines.target ?? '');
  }

  protected showHealth(view: FightView): void {
    const { our_hp, our_max_hp, their_hp, their_max_hp } = view;
    this.view = view;
    const show = (side: 'user' | 'target', health: Numeric, most: Numeric) => {
      const bar = this.$(`#fw_response_${side}_health`).css('width', `${percentOf(health, most)}%`);
      bar.next().text(`${formatShort(health)}/${formatShort(most)}`);
      this.$(`.fighter.${side}`).toggleClass('fallen', !isEmpty(health) && numberIn(health) <= 0);
    };
    show('user', our_hp, our_max_hp);
    show('target', their_hp, their_max_hp);
  }

  protected warText(key: 'won' | 'lost' | 'out'): string {
    return this.getText(`${this.key}.${key}`);
  }
}
