import { OrrinMobile } from '../../application';
import { secondsFromNow } from '../../application/formatting/clock';
import { faction, factionList } from '../../application/navigation/screens';
import type { InlineCard } from '../../cards/card';
import type { Frame } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import type { CardDefinitions } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import { showCountdown } from '../../shell';
import { askInBackground } from '../../views/requests';
import { flagIn } from '../../views/server-values';
import type { ViewEvent } from '../../views/zep-view';
import { guildFaceOf } from '../guild';
import type { SuggestedGuild } from './answers';
import type { FactionRouter } from './faction-router';
import { rowsOf } from './rows';

declare module '../../cards/table' {
  interface InlineCards extends GuildListCards {}
}
export interface GuildListCards {
  faction_requests_modal: FactionRouter;
  faction_recommendation: { faction_router: FactionRouter | false; suggested_faction: SuggestedGuild };
  faction_modal: FactionRouter;
}

const viewListButton = (title: string, colour: string) => ({ title, class: `${colour} bb_view_faction_list` });

/** Returns a tap handler that closes the card and then calls `go`. */
const closeThen =
  <Data>(go: (data: Data, tap: ViewEvent) => void) =>
  (host: InlineCardView, tap: ViewEvent, data: Data): void => {
    host.dismissCard();
    go(data, tap);
  };

/** Lists the player's pending requests. Players can send several, but join only one guild. */
const requestsCard: InlineCard<FactionRouter> = {
  template: 'generic_modal_template',
  vars: ({ requests }, host): Frame => ({
    title: ZEPLanguage.fetch('faction_wars.pending_request'),
    content_html: host.markup('inline_card_faction_request_modal', ['faction', 'faction_wars'], {
      count: requests.length,
      rows: rowsOf(requests, 'cancel', true),
    }),
    buttons: [viewListButton(ZEPLanguage.fetch('faction_wars.view_faction_list'), 'frost')],
  }),
  taps: {
    '.bb_cancel_faction_request': closeThen((router, { currentTarget }) =>
      router.cancelRequest(currentTarget.dataset.fid ?? ''),
    ),
    '.bb_show_faction': closeThen((_router, tap) => factionList().showFaction(tap)),
    '.bb_view_faction_list': closeThen((router) => router.renderFactionList(undefined, true)),
  },
};

/**
 * Does the same in the card of a suggested guild. Closing that card counts as a refusal, so this tells it that the
 * player has tapped a button instead.
 */
const closeAnsweredThen =
  (go: (router: FactionRouter | false, tap: ViewEvent) => void) =>
  (host: InlineCardView, tap: ViewEvent, { faction_router }: GuildListCards['faction_recommendation']): void => {
    host.close_callback = undefined;
    host.dismissCard();
    go(faction_router, tap);
  };

const suggestionCard: InlineCard<GuildListCards['faction_recommendation']> = {
  template: 'generic_modal_template',
  vars: ({ suggested_faction: guild }, host): Frame => ({
    content_html: host.markup('faction_recommendation_template', 'faction_suggestion', {
      ...guild,
      ...guildFaceOf(guild),
      land: host.getImage('guild_land'),
      quests: host.getImage('faction_quests_logo'),
      wars: host.getImage('faction_wars_logo'),
    }),
    buttons: [
      { title: ZEPLanguage.fetch('faction_suggestion.view_guilds'), class: 'frost bb_view_suggested_faction_list' },
      {
        title: ZEPLanguage.fetch('faction_suggestion.join_guild'),
        class: 'ember bb_join_suggested_faction',
        data: { key: 'id', value: guild.id },
      },
    ],
  }),
  taps: {
    '.bb_show_suggested_faction': closeAnsweredThen((_router, tap) => factionList().showFaction(tap, true)),
    '.bb_view_suggested_faction_list': closeAnsweredThen((router) => {
      if (router) router.renderFactionList(undefined, true);
    }),
    '.bb_join_suggested_faction': closeAnsweredThen((_router, tap) => faction().acceptAutoJoin(tap, true)),
  },
  drawn(host) {
    const refuse = () => OrrinMobile.logTessellyticsEvent('factionSuggestModalCloseAction');
    host.close_callback = host.framework.newCallback({ fn: refuse, scope: host, args: [] });
    askInBackground('faction_suggestion_modal_shown');
  },
};

const warCard: InlineCard<FactionRouter> = {
  template: 'generic_modal_template',
  context: 'faction_modal_view',
  vars: ({ war }, host): Frame => ({
    content_html: host.markup('inline_card_faction_war_modal', 'faction_wars', {
      logo: host.getImage('faction_wars'),
      war,
    }),
    buttons: [
      { title: ZEPLanguage.fetch('faction_wars.view_war'), class: 'ember bb_view_faction_wars' },
      { title: ZEPLanguage.fetch('faction_wars.view_home'), class: 'frost bb_view_faction' },
      viewListButton(ZEPLanguage.fetch('faction_wars.view_faction_list'), 'frost'),
    ],
  }),
  taps: {
    '.bb_view_faction_wars': closeThen((router) => router.renderFactionWars()),
    '.bb_view_faction': closeThen((router) => router.renderFaction()),
    '.bb_view_faction_list': closeThen((router) => router.renderFactionList(undefined, true)),
  },
  drawn(host, { war }) {
    if (war)
      showCountdown(
        host,
        '#faction_modal_timer',
        secondsFromNow((flagIn(war.started) ? war.time : war.start_time) ?? 0),
      );
  },
};

export const guildListCards: CardDefinitions<GuildListCards> = {
  faction_requests_modal: requestsCard,
  faction_recommendation: suggestionCard,
  faction_modal: warCard,
};
