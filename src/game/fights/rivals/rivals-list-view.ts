import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { load, OrrinMobile } from '../../application';
import { fights } from '../../application/navigation/screens';
import { BattleModel, BlacklistModel } from '../../models';
import { addRows, drawRows, openPanel, PagedList } from '../../shell';
import { listOf } from '../../views/server-values';
import { view, ZEPView } from '../../views/zep-view';
import type { Blacklist, Blacklisted, CounterMetrics, CounterTrap, Rival, RivalsAnswer } from './answers';

declare module '../../../framework/names' {
  interface ViewKeys {
    rivals_list_view: 'RivalsListView';
  }
}

/** Fields of the answer that belong to each tab. */
const TABS = ['rivals', 'counter_attacks', 'blacklist'] as const;

const RIVALS = '#rivals_items';

/** Lists of rivals, of counter attacks and traps, and of blacklisted players. */
@view<RivalsListView>({
  events: {
    'click .rivals-show-top': 'loadTopRivals',
    'click .counterattacks-show-top': 'loadCounterattacks',
    'click .bb_show_blacklist': 'loadBlacklist',
    'click .bb_go_battle': 'goToBattle',
    'click #bb_trap_del_open': 'toggleBatchDelete',
    'click #blacklist_info': 'loadBlacklistInfo',
  },
})
export class RivalsListView extends ZEPView {
  /** Minimum age in days for deleting counter attacks. */
  private age = 7;
  private readonly rivals = new PagedList(this, {
    list: RIVALS,
    path: (page) => `load_rivals/top_rivals/${page}`,
    read: ({ rivals, next_page }) => ({ rows: listOf(rivals), next: next_page }),
    add: (rivals, { last_page, next_page }) => {
      addRows(this, RIVALS, 'BattleListItemView', rivals.map(rowOf));
      if (last_page && !next_page) $(RIVALS).append(this.markup('rivals_list_no_more_template', 'rivals'));
    },
    more: (next_page) => this.markup('rivals_list_more_template', 'rivals', { next_page }),
  });
  private blacklistInfo: Pick<Blacklist, 'info_title' | 'info_text'> = { info_title: '', info_text: '' };

  override render(answer: RivalsAnswer): void {
    OrrinMobile.setAnalyticsScreen('rivals_list');
    const { counter_attacks, blacklist, blacklist_enabled } = answer;
    const tab = TABS.find((name) => answer[name] !== undefined) ?? 'rivals';
    const vars = { [tab]: true, blacklist_enabled, info_title: blacklist?.info_title };
    $('#boss_collection').html(this.markup('rivals_list_template', 'counters', vars));
    this.setElement($('#rivals_list_content'));
    if (tab === 'rivals') this.showRivals(answer);
    else if (tab === 'counter_attacks') {
      // The rival may have left the game. Skip their traps.
      const known = listOf(counter_attacks).filter(({ user }) => user);
      this.showCounters(known, answer.metrics);
    } else if (blacklist) this.showBlacklist(blacklist);
  }

  // --- the three lists

  loadTopRivals(): void {
    open('load_rivals');
  }

  loadCounterattacks(): void {
    open('load_rivals/counterattacks');
  }

  /** Opens the blacklist. Other screens use it, too. */
  loadBlacklist(): void {
    open('load_rivals/blacklist');
  }

  goToBattle(): void {
    fights().showFight();
  }

  // --- filter, for screens that have an element `#rival_filter`

  openRivalFilter(): void {
    toggleFilter(true);
  }

  closeRivalFilter(): void {
    toggleFilter(false);
  }

  /** Opens the list that the id ends in, such as "rival_filter_counterattacks". */
  applyRivalFilter(id: string): void {
    open(`load_rivals/${id.split('_')[2]}` as ListPath);
  }

  private showRivals(answer: RivalsAnswer): void {
    this.rivals.show(answer);
    if (!listOf(answer.rivals).length) this.$(RIVALS).html(this.markup('rivals_list_empty_template', 'rivals'));
  }

  private showCounters(counters: CounterTrap[], metrics?: CounterMetrics): void {
    this.showMetrics(metrics);
    const rows = counters.map((counter) => ({ model: new BattleModel<CounterTrap>(counter), parent_view: this }));
    drawRows(this, RIVALS, 'CounterTrapListItemView', rows);
    if (counters.length) this.offerBatchDelete();
    else this.showNoCounters();
  }

  dropCounter(row: ZEPView): void {
    row.clean();
    if (!this.$(RIVALS).children().length) this.showNoCounters();
  }

  private showNoCounters(): void {
    this.$(RIVALS).html(this.markup('rivals_list_empty_template', ['rivals', 'counters']));
    this.$('#trap_del_btn_container').empty();
  }

  private showBlacklist({ info_title, info_text, empty_lang, blacklist_dataobjects }: Blacklist): void {
    this.blacklistInfo = { info_title, info_text };
    const rows = listOf(blacklist_dataobjects).map((record) => ({ model: new BlacklistModel<Blacklisted>(record) }));
    drawRows(this, '#blacklist_items', 'BlacklistItemView', rows, empty_lang);
  }

  // --- counter attacks and traps

  /** Shows the numbers of defences. Rows call this when they remove one. */
  showMetrics(metrics?: CounterMetrics): void {
    const header: Markup | '' = metrics ? this.markup('rivals_list_counter_template', 'counters', { ...metrics }) : '';
    this.$('#counters_header').html(header);
  }

  toggleBatchDelete(): void {
    openPanel('batch_delete_view', 'BatchDeleteView', (panel) =>
      panel.render(this.age, {
        changed: (days) => {
          this.age = days;
          this.offerBatchDelete();
        },
        confirmed: () => this.batchDelete(),
      }),
    );
  }

  /** Reloads the counter attacks and traps if they are on the screen. */
  refreshCounters(): void {
    if (this.$('#counters_header').length) this.refreshFrom('load_rivals/counterattacks', this.render);
  }

  batchDelete(): void {
    const refresh = () => this.refreshCounters();
    this.transact(this.$('#bb_trap_del_open'), `batch_remove_counter_attacks_traps/${this.age}`, {
      // The answer may lack the new list.
      draw: (answer) => void ('counter_attacks' in answer ? this.render(answer) : refresh()),
      refresh,
    });
  }

  private offerBatchDelete(): void {
    const text = this.getText('counters.batch_delete_text').replace('%s', String(this.age));
    this.$('#trap_del_btn_container').html(this.markup('trap_del_btn_template', [], { text }));
  }

  // --- the blacklist

  loadBlacklistInfo(): void {
    openPanel('blacklist_panel_view', 'BlacklistPanelView', (panel) => panel.showInfo(this.blacklistInfo));
  }
}

const rowOf = (rival: Rival) => ({ model: new BattleModel<Rival>(rival) });

type ListPath = 'load_rivals' | 'load_rivals/counterattacks' | 'load_rivals/blacklist';

const open = (path: ListPath): Promise<void> => load(path, (answer) => fights().loadRivals(answer));

function toggleFilter(isOpen: boolean): void {
  $('#rival_filter').toggle(isOpen);
  $('#game_content').toggle(!isOpen);
}
