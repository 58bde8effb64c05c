import $ from 'jquery';
import { enterContext, load, player } from '../../application';
import { faction } from '../../application/navigation/screens';
import { showLinkRewards } from '../../cards/rewards/link-rewards';
import { PagedList, showFilter } from '../../shell';
import { flagIn, isEmpty, listOf, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { openPage } from '../frame';
import { guildFaceOf } from '../guild';
import { form } from '../screens';
import type { GuildListAnswer, ListedGuild } from './answers';
import { FactionRouter } from './faction-router';
import { rowsOf } from './rows';

/** Sort orders, by the server's names. */
const ORDERS = ['member_count', 'date_added', 'name_asc', 'name_desc', 'last_active'] as const;
const [DEFAULT_ORDER] = ORDERS;

const LIST = '#faction_join_list';
const PAGINATOR = '#faction_join_list_paginator';

const isOwn = ({ in_faction }: ListedGuild): boolean => flagIn(in_faction) !== false && !isEmpty(in_faction);

/** The list of all guilds. Above it is the player's own guild, or a button that creates one. */
@view<FactionListView>({
  events: {
    'click .faction-view-action': 'showFaction',
    'click .faction-page-prev, .faction-page-next': 'turnPage',
    'click #create_faction': 'createFaction',
    'click .bb_cancel_faction_request': 'cancelFactionWarsRequest',
  },
})
export class FactionListView extends ZEPView {
  private readonly guilds = new PagedList(this, {
    list: LIST,
    path: (page, order: string) => `load_sorted_faction_list/${page}/${order}`,
    read: ({ faction_list }) => ({ rows: listOf(faction_list?.factions).filter((guild) => !isOwn(guild)) }),
    add: (guilds, answer) => this.drawPage(guilds, answer),
    replaces: true,
    // A page that holds only the player's own guild has no rows.
    mayBeEmpty: true,
  });

  /** Opens the list. `data` is sent with the request. `fromCard` tells the server that a card led here. */
  showFactionList(data?: object, fromCard = false): Promise<void> {
    const draw = (_list: unknown, answer: GuildListAnswer) => this.render(answer);
    const path = `load_sorted_faction_list/1/${DEFAULT_ORDER}/${fromCard ? 1 : 0}` as const;
    return load(path, draw, { data, expects: 'faction_list' });
  }

  override render(answer: GuildListAnswer): void {
    const own = listOf(answer.faction_list?.factions).find(isOwn);
    const requests = own ? [] : listOf(answer.requests);
    const vars = {
      land: this.getImage('guild_land'),
      banner: this.getImage('new_guild'),
      own: own && { ...own, ...guildFaceOf(own) },
      is_free: !own && player().get('in_faction') !== true,
      requests: requests.length && { count: requests.length, rows: rowsOf(requests, 'cancel') },
    };
    openPage(this, this.getText('header.faction'), this.markup('faction_list_template', 'faction', vars));
    this.guilds.show(answer, DEFAULT_ORDER);
    this.drawFilter();
    enterContext(this, 'inline', 'faction_list_view');
    showLinkRewards(answer, false);
  }

  /** Opens the guild of the tapped element, whose id is "fid_" and the guild's id. */
  showFaction({ currentTarget }: ViewEvent, fromCard = false): void {
    const id = currentTarget.id.slice(currentTarget.id.indexOf('_') + 1);
    load(`load_faction/${id}/${fromCard ? 1 : 0}`, (answer) => faction().render(answer));
  }

  turnPage({ currentTarget }: ViewEvent): void {
    this.guilds.showPage(currentTarget.dataset.page ?? 1);
  }

  createFaction(): void {
    form().preRender();
  }

  cancelFactionWarsRequest(tap: ViewEvent): void {
    new FactionRouter().cancelRequest(tap.currentTarget.dataset.fid ?? '', undefined, tap);
  }

  /** Does nothing: the next screen replaces this one. */
  close(): void {}

  private drawPage(guilds: readonly ListedGuild[], { faction_list }: GuildListAnswer): void {
    $(LIST).html(this.markup('faction_rows_template', 'faction', { rows: rowsOf(guilds, 'view') }));
    const { page, page_count, prev_pg, next_pg } = faction_list ?? {};
    const pages = {
      page: numberIn(page) || 1,
      page_count: numberIn(page_count) || 1,
      prev: numberIn(prev_pg),
      next: numberIn(next_pg),
    };
    $(PAGINATOR).html(faction_list ? this.markup('faction_list_paginator_template', 'faction', pages) : '');
  }

  private drawFilter(): void {
    showFilter({
      view_name: 'faction',
      filter_div: 'sort_container',
      header_title: this.getText('faction.other_factions'),
      no_title_update: true,
      filter_item_list: ORDERS.map((key) => ({ key, name: this.getText(`sort_filter.${key}`) })),
      callback: (order) => this.guilds.choose(String(order)),
    });
  }
}
