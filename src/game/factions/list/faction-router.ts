import $ from 'jquery';
import type { Framework } from '../../../framework/index';
import { OrrinMobile } from '../../application';
import { load, startOpening } from '../../application/navigation/opening';
import { faction, factionList, factionWars, inlineCard } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { showToast } from '../../shell';
import { buy, sendPurchase, type Tapped } from '../../views/purchases';
import { refusalIn } from '../../views/refusals';
import { flagIn, listOf, type Numeric } from '../../views/server-values';
import type { GuildRow, HomeGuild } from '../answers';
import { removeGuildFromRecord } from '../guild';

type Destination = 'quests' | 'war' | 'guild' | 'requests' | 'list';

/** Decides what the guild button on the home screen opens. */
export function destinationOf(homeGuild: HomeGuild): Destination {
  const { in_faction, requests, war } = homeGuild;
  if (in_faction !== true) return listOf(requests).length ? 'requests' : 'list';
  if ('faction_quest_active' in homeGuild) return 'quests';
  return flagIn(war?.is_enrolled) || flagIn(war?.can_join) ? 'war' : 'guild';
}

/** Opens the player's guild, their pending requests or the list, depending on the home screen's data. */
export class FactionRouter {
  private homeGuild: HomeGuild = {};

  /** Does nothing. Other code calls it after creating the router. */
  init(_framework: Framework): void {}

  /** Stores the home screen's data and labels the guild button accordingly. */
  setData(homeGuild: HomeGuild): void {
    this.homeGuild = homeGuild;
    const { in_faction, faction_tag = '', faction_name = '', war } = homeGuild;
    // The guild may have removed the player.
    if (flagIn(in_faction) === false) removeGuildFromRecord();
    const isMember = in_faction === true;
    if (isMember && !war) return;
    const label = isMember ? `[${faction_tag}] ${faction_name}` : ZEPLanguage.fetch('faction.join');
    $('#guild_button_text').text(label);
    $('#home_battle_button')
      .toggleClass('home_faction_wars_button', isMember)
      .toggleClass('home_faction_join_button', !isMember);
  }

  get requests(): GuildRow[] {
    return this.homeGuild.in_faction === true ? [] : listOf(this.homeGuild.requests);
  }

  get war(): HomeGuild['war'] {
    return this.homeGuild.war;
  }

  route(): void {
    this[METHODS[destinationOf(this.homeGuild)]]();
  }

  renderFaction(): void {
    this.openOwnGuild();
  }

  renderFactionWarStatus(): void {
    this.openOwnGuild(() => faction().toggleWarStatus());
  }

  renderFactionQuests(): void {
    this.openOwnGuild(() => faction().toggleAwards());
  }

  renderPendingRequestsModal(): void {
    inlineCard().render('faction_requests_modal', this);
  }

  /** Opens the list of guilds. `data` is sent with the request. `fromCard` tells the server that a card led here. */
  renderFactionList(data?: object, fromCard?: boolean): Promise<void> {
    OrrinMobile.setAnalyticsScreen('faction_list');
    return factionList().showFactionList(data, fromCard === true);
  }

  renderFactionWars(): void {
    OrrinMobile.setAnalyticsScreen('faction_wars');
    factionWars().render();
  }

  /** Cancels a request to join. Then reloads the guild's profile if the player came from there, or opens the list. */
  async cancelRequest(id: Numeric, origin?: 'faction_profile', button?: Tapped): Promise<void> {
    const isLast = startOpening();
    const answer = await buy(button, () => sendPurchase(`cancel_faction_request/${id}`));
    if (answer === undefined) return;
    if (isLast()) await (origin === 'faction_profile' ? showGuild(id) : this.renderFactionList());
    // The player has already been told about the lost answer.
    if (!answer) return;
    const refusal = refusalIn(answer);
    if (refusal) showToast('failure', refusal.msg || ZEPLanguage.fetch('panel.refused'));
    else showToast('success', ZEPLanguage.fetch('faction.request_cancelled'));
  }

  private openOwnGuild(afterDraw?: () => void): void {
    const { in_faction, faction_id } = this.homeGuild;
    if (in_faction === true && faction_id) showGuild(faction_id, afterDraw);
  }
}

/** Opens a guild. If it can't be loaded, the player stays on the current screen. */
const showGuild = (id: Numeric, afterDraw?: () => void): Promise<void> =>
  load(`load_faction/${id}`, (answer) => faction().render(answer, afterDraw));

const METHODS = {
  quests: 'renderFactionQuests',
  war: 'renderFactionWarStatus',
  guild: 'renderFaction',
  requests: 'renderPendingRequestsModal',
  list: 'renderFactionList',
} as const satisfies Record<Destination, keyof FactionRouter>;
