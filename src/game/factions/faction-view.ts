import type { EventOn } from '../../framework/events';
import { OrrinMobile, player } from '../application';
import { startOpening } from '../application/navigation/opening';
import { factionList, inlineCard } from '../application/navigation/screens';
import { showToast } from '../shell';
import { messageIn } from '../views/refusals';
import { reportUnreadable, requestOrReject, runSafely } from '../views/requests';
import { isSameId, type Numeric, numberIn } from '../views/server-values';
import { type ViewEvent, ZEPView } from '../views/zep-view';
import type { GuildAnswer } from './answers';
import { type Guild, guildIn, removeGuildFromRecord } from './guild';
import type { GuildQuestPayout } from './profile/answers';
import * as pages from './screens';

const GUILD_CONTEXTS = [
  'faction_activity',
  'faction_board',
  'faction_feed',
  'faction_members',
  'faction_settings',
  'faction_view',
] as const;

/** The entry point to guilds for other features. Each page of a guild has a view of its own. */
export class FactionView extends ZEPView {
  /** The guild that was opened last. */
  private guild?: Guild;

  postInit(): void {
    this.framework.subscribe(this, 'faction_wars');
  }

  handleEvent(...[event]: EventOn<'faction_wars'>): void {
    if (event === 'joined_war') pages.profile().updateFactionWarButton();
  }

  // --- opening a guild

  /** Opens a guild, or the list of guilds if the id is empty. `data` is sent with the request. */
  renderFactionExternal(id: Numeric, _ignoreLock = false, activity = false, quests = false, data?: object): void {
    this.load(id, data, () => {
      if (activity) this.showActivity();
      if (quests) this.toggleAwards();
    });
  }

  loadFaction(id: Numeric, afterDraw?: () => void): Promise<void> {
    return this.load(id, undefined, afterDraw);
  }

  /** Draws the guild's profile. `afterDraw` may then open another page, before a card greets the player. */
  override render(answer: GuildAnswer, afterDraw = () => {}): void {
    if (!answer.f_id) {
      this.showListWithReason(messageIn(answer));
      return;
    }
    this.guild = guildIn(answer);
    const isFormerGuild = !this.guild.is_member && isSameId(answer.f_id, player().get('faction_id'));
    if (isFormerGuild) removeGuildFromRecord();
    this.framework.writeString('last_viewed_faction_id', `${answer.f_id}`);
    const profile = pages.profile();
    profile.render(this.guild, answer);
    afterDraw();
    profile.greet(answer);
  }

  renderFactionList(): Promise<void> {
    return factionList().showFactionList();
  }

  /** Removes the guild's pages from the history of the back button, after the player has left it or it is gone. */
  forget(): void {
    this.guild = undefined;
    this.framework.deleteItem('last_viewed_faction_id');
    const contexts = this.framework.fetchObject('context') || undefined;
    contexts?.abandonContexts(GUILD_CONTEXTS);
  }

  // --- pages of the guild

  toggleInfo(): void {
    pages.profile().toggleInfo();
  }

  toggleWarStatus(): void {
    pages.profile().toggleWarStatus();
  }

  toggleAwards(): void {
    pages.profile().toggleAwards();
  }

  /** Opens the message board for members, and the public feed for everybody else. */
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

  // --- actions of cards

  factionQuestViewCollectModal({ rewards, event_info, achievements, achievement_dots }: GuildQuestPayout): void {
    const payout = { rewards, info: event_info, achievements, achievement_dots };
    inlineCard().render('faction_quest_reward_collect_view', payout, true);
  }

  removeMember(player: Numeric): void {
    pages.members().removeMember(player);
  }

  /** `isSuggested` is true if the server has recommended the guild. */
  acceptAutoJoin(tap: ViewEvent, isSuggested = false): void {
    pages.profile().acceptAutoJoin(tap, isSuggested);
  }

  /** Does nothing: the next screen replaces this one. */
  close(): void {}

  private open(show: (guild: Guild) => void): void {
    if (this.guild) show(this.guild);
    else this.renderFactionList();
  }

  private async load(id: Numeric, data?: object, afterDraw?: () => void): Promise<void> {
    if (!numberIn(id)) return this.renderFactionList();
    const isLast = startOpening();
    const context = OrrinMobile.getCurrentContext();
    const options = { data, can_queue: true, req_id: `FactionView :: load_faction/${id}` };
    const answer = await requestOrReject(`load_faction/${id}`, options).catch(reportUnreadable);
    if (!isLast() || OrrinMobile.getCurrentContext() !== context || answer?.invalid === true) return;
    if (!answer || !runSafely(() => this.render(answer, afterDraw))) this.showListWithReason();
  }

  /** Shows the list of guilds and the reason why the guild can't be opened. */
  private showListWithReason(why = this.getText('faction.invalid')): void {
    this.forget();
    this.renderFactionList();
    showToast('failure', why);
  }
}
