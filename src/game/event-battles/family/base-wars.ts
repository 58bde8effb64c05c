import $ from 'jquery';
import type { DataArgs, EventOn } from '../../../framework/events';
import type { KeptView, Markup, Texts, ViewKey, ViewKeys, ViewName } from '../../../framework/names';
import { enter, load, OrrinMobile } from '../../application';
import { ASIDES } from '../../application/navigation/context-options';
import { inlineCard } from '../../application/navigation/screens';
import { raise } from '../../shell';
import type { Tapped } from '../../views/buying';
import { type Count, flagIn, isEmpty, isSame, numberIn } from '../../views/reading';
import { settle } from '../../views/trading';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { ArenaFight } from '../answers';
import { agreed } from './agreed';
import type { BaseWarsChooser } from './chooser/base-wars-chooser';
import type { WarEvents, WarKey } from './events';
import type { BaseWarsFeedView, FeedSection } from './feed/base-wars-feed-view';
import type { BaseWarsFooter } from './footer/base-wars-footer';
import type { BaseWarsHeader } from './header/base-wars-header';
import type { HeaderRecord } from './header/changes';
import type { BaseWarsTargetList } from './list/base-wars-target-list';
import type { BaseWarsLobbyView } from './lobby/base-wars-lobby-view';
import type { BaseWarsModal, ModalSection } from './modal/base-wars-modal';
import { PATHS } from './paths';
import type { BaseWarsProfile, ProfileAnswer, ProfilePath } from './profile/base-wars-profile';
import type { BaseWarsBattleResponse, WarFight } from './result/base-wars-battle-response';

/** What a war does when it hears of something. */
export type Hearing<Events> = { [E in keyof Events]?: (data: Events[E]) => unknown };

/**
 * A war over the whole page: header, what the player sees of it, and footer. Everything in it is a view of its own, which
 * tells the war what the player wants. While it is closed it hears nothing.
 *
 * The ways to a fighter are the same in every list: an element with `data-enid` and the class `bb_fw_attack_target` or
 * `bb_fw_view_profile` needs no more, nor does `{{> wars_save_button_template}}`.
 */
@view<BaseWars>({
  events: {
    'click .war-back': 'goBack',
    'click .bb_fw_attack_target': 'attack',
    'click .bb_fw_view_profile': 'viewOpponent',
    'click .bb_view_own_profile': 'viewOwnProfile',
    'click .war-save': 'toggleSaved',
  },
})
export abstract class BaseWars extends ZEPView {
  abstract readonly key: WarKey;
  /** What an attack takes. */
  stamina = 1;

  header!: BaseWarsHeader;
  lobby!: BaseWarsLobbyView;
  footer!: BaseWarsFooter;
  feed!: BaseWarsFeedView;
  modal!: BaseWarsModal;
  profile!: BaseWarsProfile;
  list!: BaseWarsTargetList;
  response!: BaseWarsBattleResponse;
  chooser!: BaseWarsChooser;

  /** Makes the parts. The header comes first: it hears of everything before the others. */
  protected abstract initializeViews(): void;

  postInit(): void {
    this.initializeViews();
    this.framework.subscribe(this, this.key);
  }

  protected part<K extends ViewKey>(key: K, className: ViewKeys[K] & ViewName): KeptView<K> {
    const part = this.framework.getPersistentView(key, className, { parent: this } as never);
    if (!part) throw new Error(`There is no ${className} on the page`);
    return part;
  }

  // --- opening and leaving

  override render(): void {
    load(PATHS[this.key].header, (record) => this.open(record));
  }

  private open(record: HeaderRecord): void {
    const { key } = this;
    this.$el.remove();
    const vars = { key, back: `${key}_header_back`, title: this.say('faction_title') };
    this.setElement($(this.markup('wars_container_template', key, vars)).prependTo('#game_container'));
    // Whoever taps anything has read it, unless the way back only closes a card that covers it. It goes before the tap
    // acts, which may have a message of its own.
    this.el.addEventListener('click', () => inlineCard().el.isConnected || this.hideMsgContainer(), { capture: true });
    this.header.begin(record);
    this.footer.render();
    enter(this, 'fullscreen', `${key}_view`, { revertable_targets: [...ASIDES, 'chat_view'] });
    this.renderComponent();
  }

  get isOpen(): boolean {
    return this.el.isConnected;
  }

  /** One step, as the device's button does: what lies over the war, or the result of a fight, closes first. */
  goBack(): void {
    OrrinMobile.revertContext();
  }

  close(): void {
    this.$el.remove();
    OrrinMobile.revertContext(`${this.key}_view`);
  }

  // --- hearing

  handleEvent(...[event, data]: EventOn<'battle_arena' | 'faction_wars'>): void {
    if (this.isOpen) (this.hearing() as Record<string, (data: unknown) => unknown>)[event]?.(data);
  }

  tell<E extends keyof WarEvents>(event: E, ...data: DataArgs<WarEvents[E]>): void {
    // Both wars have these events.
    const notify = this.framework.notify as (event: string, channel: WarKey, data?: unknown) => void;
    notify(event, this.key, ...data);
  }

  protected hearing(): Hearing<WarEvents> {
    return {
      joined_war: () => this.renderModal('info'),
      user_state_changed: () => this.changeState(),
      render_msg: (msg) => this.renderMsg(msg),
      locked_war: () => this.renderModal('locked_war'),
      launch_help: () => this.renderModal('help'),
      render_chooser: () => this.chooser.render(),
      return_to_target_list: () => this.renderComponent(),
      attack_target: (id) => this.attackTarget(id),
      save_target: (id) => this.saveTarget(id),
      drop_target: (id) => this.dropTarget(id),
      render_feed: () => this.renderFeed('feed'),
      render_leaderboard: () => this.renderFeed('leaderboard'),
      render_last_leaderboard: () => this.renderFeed('last_leaderboard'),
      render_profile: () => this.renderProfile(),
      render_results: () => this.renderProfile(true),
      render_opponent_profile: (id) => this.renderOpponentProfile(id),
      render_opponent_profile_prev_war: (id) => this.renderOpponentProfile(id, true),
    };
  }

  // --- what the player sees

  get isFighting(): boolean {
    return this.header.state === 'active_participant';
  }

  /** By what they are in the war. */
  renderComponent(): void {
    const { state } = this.header;
    this.framework.log(`BaseWars :: Rendering Component for state "${state}"`);
    if (state === 'killed_participant') this.renderKilled();
    else if (state === 'active_participant') this.renderList();
    else this.renderLobby();
  }

  renderLobby(): void {
    this.lobby.showWarLobby();
  }

  renderKilled(): void {
    this.lobby.renderKilled();
  }

  renderList(): void {
    this.list.renderList();
  }

  protected changeState(): void {
    this.chooser.close();
    this.footer.render();
    this.renderComponent();
  }

  renderModal(section: ModalSection, data?: unknown): void {
    this.modal.render(section, data);
  }

  private renderFeed(section: FeedSection): void {
    this.feed.render(section);
  }

  /** The stamina of the next attacks. */
  setSpend(stamina: number): void {
    this.stamina = stamina;
    this.$('#wars_stamina_badge, .war-stamina').text(stamina);
  }

  // --- attacking

  attack({ currentTarget }: ViewEvent): void {
    const { enid } = currentTarget.dataset;
    if (enid) this.attackTarget(enid, $(currentTarget));
  }

  /** The result shows where the tapped button is still there. What it cost shows in any case. */
  async attackTarget(id: string, button?: JQuery): Promise<void> {
    const isPresent = this.presence();
    this.hideMsgContainer();
    const answer = await this.buy(button, `${PATHS[this.key].attack}${id}/${this.stamina}`, { can_queue: false });
    const fight = answer?.response;
    // That the player is out of it may stand beside what else has changed.
    const { header, killed } = (fight ?? {}) as ArenaFight;
    if (header || killed) this.tell('wars_header_change', { ...header, ...(killed && { killed }) });
    // Whose last blow it was sees how it went, and then that they are out.
    const wasLast = this.header.state === 'killed_participant';
    const isAwaited = isPresent() && (wasLast || button?.[0]?.isConnected !== false);
    settle(answer, isAwaited, {
      brings: agreed,
      draw: (fight) => this.renderResponse(fight, id),
      news: ({ msg = '' }) => (flagIn(fight?.data?.winner) === false ? { bad: msg } : msg),
      refused: (msg) =>
        fight
          ? this.renderResponse(this.isFighting ? fight : { ...fight, view: undefined }, id)
          : this.renderMsg(msg || this.say('unable_to_attack')),
      renew: () => isPresent() && this.header.renew(),
    });
  }

  /** Below whatever the attack began on, which goes unless there is nobody to show. */
  private renderResponse(fight: WarFight, id: string): void {
    const view = isEmpty(fight.view) ? undefined : fight.view;
    if (view) for (const layer of [this.feed, this.profile]) layer.close();
    this.response.render({ ...fight, view }, id);
  }

  // --- saved targets

  toggleSaved({ currentTarget }: ViewEvent): void {
    const { enid } = currentTarget.dataset;
    if (!enid) return;
    if (currentTarget.classList.contains('saved')) this.dropTarget(enid, $(currentTarget));
    else this.saveTarget(enid, $(currentTarget));
  }

  async saveTarget(id: string, button?: Tapped): Promise<void> {
    this.showSaved(id, true);
    const isSaved = await this.trade(button, `${PATHS[this.key].save}${id}`, {
      can_queue: false,
      brings: agreed,
      draw: () => this.renderModal('saved_target'),
      refused: (msg = this.say('unable_to_save_target')) => this.renderMsg(msg),
    });
    if (!isSaved) this.showSaved(id, false);
    this.list.renewSaved();
  }

  async dropTarget(id: string, button?: Tapped): Promise<void> {
    this.showSaved(id, false);
    const isDropped = await this.trade(button, `${PATHS[this.key].drop}${id}`, {
      can_queue: false,
      brings: agreed,
      draw: () => this.renderModal('dropped_target'),
      refused: (msg = this.say('unable_to_remove')) => this.renderMsg(msg),
    });
    if (!isDropped) this.showSaved(id, true);
    this.list.renewSaved();
  }

  /** On every layer that has a button for it, which is also named by what a tap does. */
  private showSaved(id: string, isSaved: boolean): void {
    for (const button of this.$('.war-save').get()) {
      const { enid, names } = button.dataset;
      if (enid === id && button.classList.contains('saved') !== isSaved) $(button).toggleClass(`saved ${names}`);
    }
  }

  // --- profiles

  viewOwnProfile(): void {
    this.tell('render_profile');
  }

  /** In lists of the last war the player sees how they ended. */
  viewOpponent({ currentTarget, target }: ViewEvent): void {
    const { enid, last } = currentTarget.dataset;
    const { curr_encd_id, last_encd_id } = this.header.header_data;
    // Their row may name the player, too.
    if (!enid || target.closest('.bb_view_own_profile')) return;
    if (isSame(enid, last ? last_encd_id : curr_encd_id)) this.renderProfile(Boolean(last));
    else this.renderOpponentProfile(enid, Boolean(last));
  }

  renderProfile(isLast = false): void {
    const { last_encd_id, last_war_ts } = this.header.header_data;
    const { profile } = PATHS[this.key];
    if (!isLast) this.askForProfile(profile, (answer) => this.profile.renderUserProfile(answer, false));
    else if (!last_encd_id || !last_war_ts) this.renderMsg(this.say('unable_to_load_profile'));
    else {
      const path = `${profile}${last_encd_id}/${last_war_ts}` as const;
      this.askForProfile(path, (answer) => this.profile.renderUserProfile(answer, true));
    }
  }

  renderOpponentProfile(id: string, isLast = false): void {
    const { last_war_ts } = this.header.header_data;
    const { opponent } = PATHS[this.key];
    if (isLast && !last_war_ts) this.renderMsg(this.say('unable_to_load_profile'));
    else {
      const path = isLast ? (`${opponent}${id}/${last_war_ts}` as const) : (`${opponent}${id}` as const);
      this.askForProfile(path, (answer) => this.profile.renderOpponentProfile(answer, isLast, id));
    }
  }

  private askForProfile(path: ProfilePath, show: (answer: ProfileAnswer) => void): void {
    this.ask(path, (_response, answer) => show(answer), {
      place: 'profile',
      brings: agreed,
      refused: (msg = this.say('unable_to_load_profile')) => this.renderMsg(msg),
    });
  }

  // --- the message box, which lies above all else in the war

  renderMsg(text: string, isGood = false): void {
    this.showMsg($('<p></p>').text(text), isGood);
  }

  renderBigMsg(markup: Markup, isGood = false): void {
    this.showMsg($(markup), isGood);
  }

  hideMsgContainer(): void {
    this.$('.war-message').addClass('hide');
  }

  private showMsg(content: JQuery, isGood: boolean): void {
    this.$(`#${this.key}_msg_contents`).empty().append(content);
    raise(this.$('.war-message'), isGood ? 'moss' : 'ember');
  }

  // --- the wars by their day

  getCurrentFormattedTS(): string {
    return dayOf(this.header.header_data.current_ts);
  }

  getLastFormattedTS(): string {
    return dayOf(this.header.header_data.last_war_ts);
  }

  /** The war that the player fights in, or else the one that pays them. */
  getWarTS(): Count | false {
    const { b_ts, w_ts } = this.header.header_data;
    const { collect_data, last_war_data } = this.lobby.lobby_data ?? {};
    return (this.isFighting && (b_ts || w_ts)) || collect_data?.war_ts || last_war_data?.w_ts || false;
  }

  /** Whether they have a profile in the war that runs or comes next. */
  canViewProfile(): boolean {
    return true;
  }

  private say(text: Texts['battle_arena'] & Texts['faction_wars'] & string): string {
    return this.getText(`${this.key}.${text}`);
  }
}

/** "March 05 2020" */
function dayOf(ts: unknown): string {
  if (!ts) return '';
  const day = new Date(numberIn(ts) * 1000);
  const month = day.toLocaleString('en', { month: 'long' });
  return `${month} ${String(day.getDate()).padStart(2, '0')} ${day.getFullYear()}`;
}
