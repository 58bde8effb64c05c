import type { EventOn } from '../../framework/events';
import { OrrinMobile } from '../application';
import { startOpening } from '../application/navigation/opening';
import { factionList, inlineCard } from '../application/navigation/screens';
import { showToast } from '../shell';
import { messageIn } from '../views/refusals';
import { reportUnreadable, requestOrReject, runSafely } from '../views/requests';
import { type Numeric, numberIn } from '../views/server-values';
import { type ViewEvent, ZEPView } from '../views/zep-view';
import type { GuildAnswer } from './answers';
import { type Guild, guildIn } from './guild';
import type { GuildQuestPay } from './profile/answers';
import * as pages from './screens';

const PAGES = [
  'faction_activity',
  'faction_board',
  'faction_feed',
  'faction_members',
  'faction_settings',
  'faction_view',
] as const;

/** Where others find a guild: each page behind it is a view of its own. */
export class FactionView extends ZEPView {
  /** Whose pages were opened last. */
  private guild?: Guild;

  postInit(): void {
    this.framework.subscribe(this, 'faction_wars');
  }

  handleEvent(...[event]: EventOn<'faction_wars'>): void {
    if (event === 'joined_war') pages.profile().updateFactionWarButton();
  }

  // --- opening a guild

  /** Without an id there is only the list. `data` goes out with the request. */
  renderFactionExternal(id: Numeric, _ignoreLock = false, activity = false, quests = false, data?: object): void {
    this.load(id, data, () => {
      if (activity) this.showActivity();
      if (quests) this.toggleAwards();
    });
  }

  loadFaction(id: Numeric, goOn?: () => void): Promise<void> {
    return this.load(id, undefined, goOn);
  }

  /** `continueButton` leads to another page of it, below the card that may greet the player. */
  override render(answer: GuildAnswer, goOn = () => {}): void {
    if (!answer.f_id) {
      this.lose(messageIn(answer));
      return;
    }
    this.guild = guildIn(answer);
    this.framework.writeString('last_viewed_faction_id', `${answer.f_id}`);
    const profile = pages.profile();
    profile.render(this.guild, answer);
    goOn();
    profile.greet(answer);
  }

  renderFactionList(): Promise<void> {
    return factionList().showFactionList();
  }

  /** The player has left the guild, or it is gone: the way back doesn't lead there any more. */
  forget(): void {
    this.guild = undefined;
    this.framework.deleteItem('last_viewed_faction_id');
    const contexts = this.framework.fetchObject('context') || undefined;
    contexts?.abandonContexts(PAGES);
  }

  // --- its pages

  toggleInfo(): void {
    pages.profile().toggleInfo();
  }

  toggleWarStatus(): void {
    pages.profile().toggleWarStatus();
  }

  toggleAwards(): void {
    pages.profile().toggleAwards();
  }

  /** The board for members, the public feed for all others. */
  showActivity(): void {
    this.open((guild) => pages.activity().render(guild));
  }

  showMessages(): void {
    this.open((guild) => pages.activity().showMessages(guild));
  }

  showFeed(): void {
    this.open((guild) => pages.activity().showFeed(guild));
  }

  showMembers(): void {
    this.open((guild) => pages.members().render(guild));
  }

  showSettings(): void {
    this.open((guild) => pages.settings().render(guild));
  }

  // --- what cards ask for

  factionQuestViewCollectModal({ rewards, event_info, achievements, achievement_dots }: GuildQuestPay): void {
    const pay = { rewards, info: event_info, achievements, achievement_dots };
    inlineCard().render('faction_quest_reward_collect_view', pay, true);
  }

  removeMember(player: Numeric): void {
    pages.members().removeMember(player);
  }

  /** `isSuggested` when the server has named the guild by itself. */
  acceptAutoJoin(tap: ViewEvent, isSuggested = false): void {
    pages.profile().acceptAutoJoin(tap, isSuggested);
  }

  /** The next screen takes its place. */
  close(): void {}

  private open(show: (guild: Guild) => void): void {
    if (this.guild) show(this.guild);
    else this.renderFactionList();
  }

  private async load(id: Numeric, data?: object, goOn?: () => void): Promise<void> {
    if (!numberIn(id)) return this.renderFactionList();
    const isLast = startOpening();
    const context = OrrinMobile.getCurrentContext();
    const options = { data, can_queue: true, req_id: `FactionView :: load_faction/${id}` };
    const answer = await requestOrReject(`load_faction/${id}`, options).catch(reportUnreadable);
    if (!isLast() || OrrinMobile.getCurrentContext() !== context || answer?.invalid === true) return;
    if (!answer || !runSafely(() => this.render(answer, goOn))) this.lose();
  }

  /** There is no such guild, or none that can be shown. The server may have said why. */
  private lose(why = this.getText('faction.invalid')): void {
    this.forget();
    this.renderFactionList();
    showToast('failure', why);
  }
}
