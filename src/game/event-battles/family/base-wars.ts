import $ from 'jquery';
import type { DataArgs, EventOn } from '../../../framework/events';
import type { KeptView, Markup, Texts, ViewKey, ViewKeys, ViewName } from '../../../framework/names';
import { enterContext, load, OrrinMobile } from '../../application';
import { DETOUR_CONTEXTS } from '../../application/navigation/context-options';
import { inlineCard } from '../../application/navigation/screens';
import { safeMarkup, showOutcome } from '../../shell';
import type { Tapped } from '../../views/purchases';
import { flagIn, isEmpty, isSameId, listOf, type Numeric, numberIn } from '../../views/server-values';
import { handleAnswer } from '../../views/transactions';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { ArenaFight } from '../answers';
import { acceptedResponse } from './accepted-response';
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

/** A handler for each event of a war's channel. */
export type EventHandlers<Events> = { [E in keyof Events]?: (data: Events[E]) => unknown };

/**
 * A full-screen war with header, content and footer. Each part is a view of its own and sends events to the war, which
 * ignores them while it is closed.
 *
 * Tapping an element with a `data-enid` and the class `bb_fw_attack_target` or `bb_fw_view_profile` attacks that
 * fighter or opens their profile. `{{> wars_save_button_template}}` draws a button that saves them as a target.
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
  /** Stamina that each attack spends. */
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

  protected abstract initializeViews(): void;

  postInit(): void {
    this.initializeViews();
    // The header has subscribed by now, so it handles each event before the war does.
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
    const vars = { key, back: `${key}_header_back`, title: this.warText('faction_title') };
    this.setElement($(this.markup('wars_container_template', key, vars)).prependTo('#game_container'));
    // Any tap hides the message, unless a card covers it. The capture phase comes before the tap's own handler, which
    // may show a new message.
    this.el.addEventListener('click', () => inlineCard().el.isConnected || this.hideMsgContainer(), { capture: true });
    this.header.begin(record);
    this.footer.render();
    enterContext(this, 'fullscreen', `${key}_view`, { revertable_targets: [...DETOUR_CONTEXTS, 'chat_view'] });
    this.renderComponent();
  }

  get isOpen(): boolean {
    return this.el.isConnected;
  }

  /** Goes back one step, like the device's back button: an overlay or a fight's result closes before the war does. */
  goBack(): void {
    OrrinMobile.revertContext();
  }

  close(): void {
    this.$el.remove();
    OrrinMobile.revertContext(`${this.key}_view`);
  }

  // --- events

  handleEvent(...[event, data]: EventOn<'battle_arena' | 'faction_wars'>): void {
    if (this.isOpen) (this.eventHandlers() as Record<string, (data: unknown) => unknown>)[event]?.(data);
  }

  notify<E extends keyof WarEvents>(event: E, ...data: DataArgs<WarEvents[E]>): void {
    // The cast is safe: the channels of both wars have these events.
    const notify = this.framework.notify as (event: string, channel: WarKey, data?: unknown) => void;
    notify(event, this.key, ...data);
  }

  protected eventHandlers(): EventHandlers<WarEvents> {
    return {
      joined_war: () => this.renderModal('info'),
      user_state_changed: () => this.handleStateChange(),
      render_msg: (msg) => this.renderMsg(msg),
      locked_war: () => this.renderModal('locked_war'),
      launch_help: () => this.renderModal('help'),
      render_chooser: () => this.chooser.render(),
      return_to_target_list: () => this.returnToList(),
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

  // --- content

  get isFighting(): boolean {
    return this.header.state === 'active_participant';
  }

  /** Draws the content for the player's state in the war. */
  renderComponent(): void {
    const { state } = this.header;
    this.framework.log(`BaseWars :: Rendering Component for state "${state}"`);
    if (state === 'killed_participant') this.renderKilled();
    else if (state === 'active_participant') this.renderList();
    else this.renderLobby();
  }

  /** Leaves the result of a fight. The device's back button leads here without a tap that would hide the message. */
  private returnToList(): void {
    this.hideMsgContainer();
    this.renderComponent();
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

  protected handleStateChange(): void {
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

  /** Sets how much stamina each attack spends. */
  setStamina(stamina: number): void {
    this.stamina = stamina;
    this.$('#wars_stamina_badge, .war-stamina').text(stamina);
  }

  // --- attacking

  attack({ currentTarget }: ViewEvent): void {
    const { enid } = currentTarget.dataset;
    if (enid) this.attackTarget(enid, $(currentTarget));
  }

  /**
   * Attacks a fighter. If the tapped button is gone when the answer arrives, a toast reports the outcome instead of
   * the result view. The header is updated in any case.
   */
  async attackTarget(id: string, button?: JQuery): Promise<void> {
    const isPresent = this.trackPresence();
    this.hideMsgContainer();
    const answer = await this.buy(button, `${PATHS[this.key].attack}${id}/${this.stamina}`, { can_queue: false });
    const fight = answer?.response;
    // `killed` may come beside the changed header fields instead of among them.
    const { header, killed } = (fight ?? {}) as ArenaFight;
    if (header || killed) this.notify('wars_header_change', { ...header, ...(killed && { killed }) });
    // If the attack eliminated the player, the lobby has just replaced the tapped button. Show the result all the same.
    const isEliminated = this.header.state === 'killed_participant';
    const isAwaited = isPresent() && (isEliminated || button?.[0]?.isConnected !== false);
    handleAnswer(answer, isAwaited, {
      expects: acceptedResponse,
      draw: (fight) => this.renderResponse(fight, id),
      toast: ({ msg = '' }) => (flagIn(fight?.data?.winner) === false ? { failure: msg } : msg),
      // Players who are no longer fighting stay in the lobby and only read the reason.
      refused: (msg) =>
        fight
          ? this.renderResponse(this.isFighting ? fight : { ...fight, view: undefined }, id)
          : this.renderMsg(msg || this.warText('unable_to_attack')),
      refresh: () => isPresent() && this.header.refresh(),
    });
  }

  /** Shows the result. Closes the feed or profile that covers it, unless the answer lacks the fighters. */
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
    this.updateSaveButtons(id, true);
    const isSaved = await this.transact(button, `${PATHS[this.key].save}${id}`, {
      can_queue: false,
      expects: acceptedResponse,
      draw: () => this.renderModal('saved_target'),
      refused: (msg = this.warText('unable_to_save_target')) => this.renderMsg(msg),
      refresh: (isLost) => isLost && this.reloadSaved(id),
    });
    if (!isSaved) this.updateSaveButtons(id, false);
    this.list.refreshSaved();
  }

  async dropTarget(id: string, button?: Tapped): Promise<void> {
    this.updateSaveButtons(id, false);
    const isDropped = await this.transact(button, `${PATHS[this.key].drop}${id}`, {
      can_queue: false,
      expects: acceptedResponse,
      draw: () => this.renderModal('dropped_target'),
      refused: (msg = this.warText('unable_to_remove')) => this.renderMsg(msg),
      refresh: (isLost) => isLost && this.reloadSaved(id),
    });
    if (!isDropped) this.updateSaveButtons(id, true);
    this.list.refreshSaved();
  }

  /** Sets the save buttons of a target to the state that the server has. */
  private reloadSaved(id: string): void {
    this.refreshFrom(PATHS[this.key].saved, ({ targets }) => {
      this.updateSaveButtons(
        id,
        listOf(targets).some(({ eu_id }) => isSameId(eu_id, id)),
      );
    });
  }

  /** Updates all save buttons of a target. `data-names` holds the class for saving and the one for dropping. */
  private updateSaveButtons(id: string, isSaved: boolean): void {
    for (const button of this.$('.war-save').get()) {
      const { enid, names } = button.dataset;
      if (enid === id && button.classList.contains('saved') !== isSaved) $(button).toggleClass(`saved ${names}`);
    }
  }

  // --- profiles

  viewOwnProfile(): void {
    this.notify('render_profile');
  }

  /** Opens a fighter's profile. Lists of the last war lead to the profile from that war. */
  viewOpponent({ currentTarget, target }: ViewEvent): void {
    const { enid, last } = currentTarget.dataset;
    const { curr_encd_id, last_encd_id } = this.header.header_data;
    // The row may contain a link to the player's own profile, which has its own handler.
    if (!enid || target.closest('.bb_view_own_profile')) return;
    if (isSameId(enid, last ? last_encd_id : curr_encd_id)) this.renderProfile(Boolean(last));
    else this.renderOpponentProfile(enid, Boolean(last));
  }

  renderProfile(isLast = false): void {
    const { last_encd_id, last_war_ts } = this.header.header_data;
    const { profile } = PATHS[this.key];
    if (!isLast) this.askForProfile(profile, (answer) => this.profile.renderUserProfile(answer, false));
    else if (!last_encd_id || !last_war_ts) this.renderMsg(this.warText('unable_to_load_profile'));
    else {
      const path = `${profile}${last_encd_id}/${last_war_ts}` as const;
      this.askForProfile(path, (answer) => this.profile.renderUserProfile(answer, true));
    }
  }

  renderOpponentProfile(id: string, isLast = false): void {
    const { last_war_ts } = this.header.header_data;
    const { opponent } = PATHS[this.key];
    if (isLast && !last_war_ts) this.renderMsg(this.warText('unable_to_load_profile'));
    else {
      const path = isLast ? (`${opponent}${id}/${last_war_ts}` as const) : (`${opponent}${id}` as const);
      this.askForProfile(path, (answer) => this.profile.renderOpponentProfile(answer, isLast, id));
    }
  }

  private askForProfile(path: ProfilePath, show: (answer: ProfileAnswer) => void): void {
    this.ask(path, (_response, answer) => show(answer), {
      place: 'profile',
      expects: acceptedResponse,
      refused: (msg = this.warText('unable_to_load_profile')) => this.renderMsg(msg),
    });
  }

  // --- message box

  renderMsg(text: string, isGood = false): void {
    this.showMsg($('<p></p>').html(safeMarkup(text)), isGood);
  }

  renderBigMsg(markup: Markup, isGood = false): void {
    this.showMsg($(markup), isGood);
  }

  hideMsgContainer(): void {
    this.$('.war-message').addClass('hide');
  }

  private showMsg(content: JQuery, isGood: boolean): void {
    this.$(`#${this.key}_msg_contents`).empty().append(content);
    showOutcome(this.$('.war-message'), isGood ? 'moss' : 'ember');
  }

  // --- dates

  getCurrentFormattedTS(): string {
    return dayOf(this.header.header_data.current_ts);
  }

  getLastFormattedTS(): string {
    return dayOf(this.header.header_data.last_war_ts);
  }

  /** Returns the timestamp of the war that the player fights in, or else of the last one that the lobby shows. */
  getWarTS(): Numeric | false {
    const { b_ts, w_ts } = this.header.header_data;
    const { collect_data, last_war_data } = this.lobby.lobby_data ?? {};
    return (this.isFighting && (b_ts || w_ts)) || collect_data?.war_ts || last_war_data?.w_ts || false;
  }

  /** Whether the player has a war profile to look at. */
  canViewProfile(): boolean {
    return true;
  }

  private warText(text: Texts['battle_arena'] & Texts['faction_wars'] & string): string {
    return this.getText(`${this.key}.${text}`);
  }
}

/** Formats a timestamp as "March 05 2020". */
function dayOf(ts: unknown): string {
  if (!ts) return '';
  const day = new Date(numberIn(ts) * 1000);
  const month = day.toLocaleString('en', { month: 'long' });
  return `${month} ${String(day.getDate()).padStart(2, '0')} ${day.getFullYear()}`;
}
