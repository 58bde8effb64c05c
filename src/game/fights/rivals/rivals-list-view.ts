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

/** An answer has one of them. The first that is there is shown. */
const TABS = ['rivals', 'counter_attacks', 'blacklist'] as const;

const RIVALS = '#rivals_items';

/** Who has fought with the player, what waits for them, and who is kept away. */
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
  /** In days: what is older goes. */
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
  private about: Pick<Blacklist, 'info_title' | 'info_text'> = { info_title: '', info_text: '' };

  override render(answer: RivalsAnswer): void {
    OrrinMobile.setAnalyticsScreen('rivals_list');
    const { counter_attacks, blacklist, blacklist_enabled } = answer;
    const tab = TABS.find((name) => answer[name] !== undefined) ?? 'rivals';
    const vars = { [tab]: true, blacklist_enabled, info_title: blacklist?.info_title };
    $('#boss_collection').html(this.markup('rivals_list_template', 'counters', vars));
    this.setElement($('#rivals_list_content'));
    if (tab === 'rivals') this.showRivals(answer);
    else if (tab === 'counter_attacks') {
      // Who has left the game may have left a trap behind.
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

  /** Also from elsewhere, once somebody was put on it. */
  loadBlacklist(): void {
    open('load_rivals/blacklist');
  }

  goToBattle(): void {
    fights().showFight();
  }

  // --- a filter over the list, for a screen that draws one as `rival_filter`

  openRivalFilter(): void {
    toggleFilter(true);
  }

  closeRivalFilter(): void {
    toggleFilter(false);
  }

  /** The choice's id ends in the list: "rival_filter_counterattacks". */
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
    this.about = { info_title, info_text };
    const rows = listOf(blacklist_dataobjects).map((record) => ({ model: new BlacklistModel<Blacklisted>(record) }));
    drawRows(this, '#blacklist_items', 'BlacklistItemView', rows, empty_lang);
  }

  // --- counter attacks and traps

  /** The rows call it, too, when one is removed. */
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
  renewCounters(): void {
    if (this.$('#counters_header').length) this.refreshFrom('load_rivals/counterattacks', this.render);
  }

  batchDelete(): void {
    const refresh = () => this.renewCounters();
    this.transact(this.$('#bb_trap_del_open'), `batch_remove_counter_attacks_traps/${this.age}`, {
      // It may say no more than that it is done.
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
    openPanel('blacklist_panel_view', 'BlacklistPanelView', (panel) => panel.explain(this.about));
  }
}

const rowOf = (rival: Rival) => ({ model: new BattleModel<Rival>(rival) });

type ListPath = 'load_rivals' | 'load_rivals/counterattacks' | 'load_rivals/blacklist';

const open = (path: ListPath): Promise<void> => load(path, (answer) => fights().loadRivals(answer));

function toggleFilter(isOpen: boolean): void {
  $('#rival_filter').toggle(isOpen);
  $('#game_content').toggle(!isOpen);
}
