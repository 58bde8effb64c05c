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

type Destination = 'quests' | 'war' | 'guild' | 'requests' | 'list';

/** Where the way into the guilds leads, by what the home screen was told. */
export function destinationOf(told: HomeGuild): Destination {
  const { in_faction, requests, war } = told;
  if (in_faction !== true) return listOf(requests).length ? 'requests' : 'list';
  if ('faction_quest_active' in told) return 'quests';
  return flagIn(war?.is_enrolled) || flagIn(war?.can_join) ? 'war' : 'guild';
}

/** Knows the player's guild, or those that they have asked for a place, and leads there. */
export class FactionRouter {
  private told: HomeGuild = {};

  /** It finds all that it needs by itself. */
  init(_framework: Framework): void {}

  /** Also says on the home screen where its button leads. */
  setData(told: HomeGuild): void {
    this.told = told;
    const { in_faction, faction_tag = '', faction_name = '', war } = told;
    const isMember = in_faction === true;
    if (isMember && !war) return;
    const label = isMember ? `[${faction_tag}] ${faction_name}` : ZEPLanguage.fetch('faction.join');
    $('#guild_button_text').text(label);
    $('#home_battle_button')
      .toggleClass('home_faction_wars_button', isMember)
      .toggleClass('home_faction_join_button', !isMember);
  }

  get requests(): GuildRow[] {
    return this.told.in_faction === true ? [] : listOf(this.told.requests);
  }

  get war(): HomeGuild['war'] {
    return this.told.war;
  }

  route(): void {
    this[WAYS[destinationOf(this.told)]]();
  }

  renderFaction(): void {
    this.open();
  }

  renderFactionWarStatus(): void {
    this.open(() => faction().toggleWarStatus());
  }

  renderFactionQuests(): void {
    this.open(() => faction().toggleAwards());
  }

  renderPendingRequestsModal(): void {
    inlineCard().render('faction_requests_modal', this);
  }

  /** Exactly true comes from cards. */
  renderFactionList(data?: object, fromCard?: boolean): Promise<void> {
    OrrinMobile.setAnalyticsScreen('faction_list');
    return factionList().showFactionList(data, fromCard === true);
  }

  renderFactionWars(): void {
    OrrinMobile.setAnalyticsScreen('faction_wars');
    factionWars().render();
  }

  /** From a guild's profile it leads back there, from anywhere else to the list. */
  async cancelRequest(id: Numeric, origin?: 'faction_profile', button?: Tapped): Promise<void> {
    const isLast = startOpening();
    const answer = await buy(button, () => sendPurchase(`cancel_faction_request/${id}`));
    if (answer === undefined) return;
    if (isLast()) await (origin === 'faction_profile' ? show(id) : this.renderFactionList());
    // Of a lost answer the player knows.
    if (!answer) return;
    const refusal = refusalIn(answer);
    if (refusal) showToast('failure', refusal.msg || ZEPLanguage.fetch('panel.refused'));
    else showToast('success', ZEPLanguage.fetch('faction.request_cancelled'));
  }

  private open(goOn?: () => void): void {
    const { in_faction, faction_id } = this.told;
    if (in_faction === true && faction_id) show(faction_id, goOn);
  }
}

/** A guild that is known to be there: when it doesn't come, the player stays where they are. */
const show = (id: Numeric, goOn?: () => void): Promise<void> =>
  load(`load_faction/${id}`, (answer) => faction().render(answer, goOn));

const WAYS = {
  quests: 'renderFactionQuests',
  war: 'renderFactionWarStatus',
  guild: 'renderFaction',
  requests: 'renderPendingRequestsModal',
  list: 'renderFactionList',
} as const satisfies Record<Destination, keyof FactionRouter>;
