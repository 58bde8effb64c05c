import type { Markup } from '../../../../framework/names';
import { cover, OrrinMobile } from '../../../application';
import { shorten } from '../../../application/words/shorten';
import { type Amount, clearDuel, decide, faceOf, type Mood, raise } from '../../../shell';
import { tellLost } from '../../../views/buying';
import { type Count, flagIn, numberIn, percentOf } from '../../../views/reading';
import { view } from '../../../views/zep-view';
import type { ArenaFight, GuildFight } from '../../answers';
import { WarBody } from '../war-part';

export type WarFight = ArenaFight | GuildFight;
type FightView = NonNullable<WarFight['view']>;

/** What an attack has brought, for the panel below it. */
export interface Spoils {
  /** Death Blow! */
  title: string;
  /** The one number that the fight was about. */
  most: string;
  unit: string;
  gains: Amount[];
}

/** What stands with each side: a guild's division, whether a player is alive. */
export interface Lines {
  user?: string;
  target?: string;
}

/**
 * Both sides after an attack, how it went, and the next one. An attack on the same target goes on in the same picture.
 */
@view<BaseWarsBattleResponse>({
  events: {
    'click #fw_back_to_list': 'backToList',
    'click #fw_swap_attack': 'swapAttack',
    'click #fw_response_results_container': 'putAway',
  },
})
export abstract class BaseWarsBattleResponse extends WarBody {
  /** Whom it shows, and how both were after the last attack. */
  private target?: string;
  protected view?: FightView;
  private canAttack = true;

  protected abstract lines(view: FightView): Lines;
  protected abstract spoils(fight: WarFight): Spoils;
  /** Another button between "Swap" and "Attack". */
  protected tool(): Markup | '' {
    return '';
  }
  /** What the war does about a refusal. What it has nothing for is read in the server's words. */
  protected abstract handleErrorCode(code: number, fight: WarFight): void;
  protected abstract logAttack(): void;

  /** A refusal may show nobody, and changes nothing: what the player saw before stays then. */
  override render(fight: WarFight, id: string): void {
    const { view, data } = fight;
    const hasFought = flagIn(fight.txn);
    if (view && !this.shows(id)) this.drawSides(view, id);
    const isShown = this.shows(id);
    const hasRisen = this.$('.target.fallen').length > 0 && numberIn(view?.their_hp) > 0;
    if (isShown && (hasFought || hasRisen)) {
      clearDuel(this.$('.duel'));
      this.hideModal();
    }
    if (view) this.showState(view);
    if (!hasFought) this.explain(fight);
    else if (data && isShown) this.renderResponse(fight);
    else if (fight.msg) this.parent.renderMsg(fight.msg, flagIn(data?.winner) !== false);
    else tellLost();
    this.logAttack();
  }

  private shows(id: string): boolean {
    return this.target === id && this.el.isConnected;
  }

  backToList(): void {
    this.tell('return_to_target_list');
  }

  swapAttack(): void {
    this.tell('render_chooser');
  }

  /** Both sides sink into the place that the panel leaves. */
  putAway(): void {
    const parts = this.$('.fighter-face > *, .fighter > :is(.verdict, h3, p, .bar)').filter(':visible').get();
    const heights = parts.map((part) => part.getBoundingClientRect().top);
    this.hideModal();
    if (OrrinMobile.shouldDisableAnimations()) return;
    for (const [index, part] of parts.entries()) {
      const way = (heights[index] ?? 0) - part.getBoundingClientRect().top;
      part.animate({ transform: [`translateY(${way}px)`, 'none'] }, { duration: 200, easing: 'ease-out' });
    }
  }

  hideModal(): void {
    this.$('#fw_response_results_container').addClass('hide');
  }

  // --- how it went

  protected renderResponse(fight: WarFight): void {
    const hasWon = flagIn(fight.data?.winner) ?? false;
    const hasKilled = hasWon && flagIn(fight.data?.kill_opp);
    const words = { won: this.say('won'), lost: this.say(hasKilled ? 'out' : 'lost') };
    decide(this.$('.duel'), hasWon ? 'user' : 'target', words);
    if (hasKilled) this.$('.fighter.target').addClass('fallen');
    OrrinMobile.playSoundEffect(hasWon ? 'battle_win' : 'battle_loss');
    this.showSpoils(this.spoils(fight), fight.msg, hasKilled ? 'gold' : hasWon ? 'moss' : 'ember');
  }

  protected showSpoils(spoils: Spoils, msg: string | undefined, mood: Mood): void {
    this.$('#fw_response_results').html(this.draw('wars_spoils_template', { ...spoils, msg }));
    raise(this.$('#fw_response_results_container'), mood);
  }

  private explain(fight: WarFight): void {
    const code = Number.parseInt(String(fight.er_code), 10);
    if (Number.isNaN(code)) this.refuse(fight.msg);
    else this.handleErrorCode(code, fight);
  }

  protected refuse(msg?: string): void {
    this.tell('render_msg', msg || this.getText(`${this.key}.unable_to_attack`));
  }

  /** The player may be struck, go down, or be back, while they look at it. */
  follow(): void {
    const { canAttack, header_data } = this.parent.header;
    if (!this.view || !this.el.isConnected) return;
    const { our_hp: before } = this.view;
    const our_hp = canAttack ? header_data.health || before : 0;
    const view = { ...this.view, our_hp, our_alive: canAttack };
    const gained = numberIn(our_hp) - numberIn(before);
    const isOther = canAttack !== this.canAttack;
    // It may still say that they are down.
    if (isOther && canAttack) this.parent.hideMsgContainer();
    if (isOther || gained < 0) this.showState(view);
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
      this.draw('wars_battle_response_template', {
        fighters,
        names: { save: 'fw_save_target', drop: 'fw_drop_target' },
        enid: id,
        stamina: this.parent.stamina,
        tool_html: this.tool(),
      }),
    );
    cover(this, { close: this.backToList, leave: () => {}, isScreen: true });
  }

  private showState(view: FightView): void {
    const lines = this.lines(view);
    this.canAttack = this.parent.header.canAttack;
    this.$('#fw_response_attack').toggleClass('disabled', !this.canAttack);
    this.showHealth(view);
    this.$('.fighter.user > p').text(lines.user ?? '');
    this.$('.fighter.target > p').text(lines.target ?? '');
  }

  protected showHealth(view: FightView): void {
    const { our_hp, our_max_hp, their_hp, their_max_hp } = view;
    this.view = view;
    const show = (side: 'user' | 'target', health: Count, most: Count) => {
      const bar = this.$(`#fw_response_${side}_health`).css('width', `${percentOf(health, most)}%`);
      bar.next().text(`${shorten(health)}/${shorten(most)}`);
      this.$(`.fighter.${side}`).toggleClass('fallen', numberIn(health) <= 0);
    };
    show('user', our_hp, our_max_hp);
    show('target', their_hp, their_max_hp);
  }

  protected say(word: 'won' | 'lost' | 'out'): string {
    return this.getText(`${this.key}.${word}`);
  }
}
