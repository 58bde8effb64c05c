import { type DropdownGroup, drawRows } from '../../shell';
import { isEmpty, type Numeric, numberIn } from '../../views/server-values';
import { ZEPView } from '../../views/zep-view';
import type { RaidPassData } from '../answers';
import { type BossModel, modelOf } from '../boss-model';
import type { BossBattleData } from '../record';
import { type Direction, type Filter, type SortKey, STORED } from './raid-sort-filter-view';

const VALUES: Record<SortKey, (raid: BossBattleData) => Numeric | undefined> = {
  join: ({ join }) => join,
  health: ({ health }) => health?.hp,
  time: ({ s_ts }) => s_ts,
  participants: ({ raid_object }) => raid_object?.num_helpers,
  actions: ({ total_actions }) => total_actions,
};

/** List of raids, sorted and filtered as the player has chosen. */
export class RaidListView extends ZEPView {
  raid_bosses: BossModel[] = [];
  private raid_pass?: RaidPassData;

  postInit({ raid_bosses, raid_pass_data }: { raid_bosses: BossBattleData[]; raid_pass_data?: RaidPassData }): void {
    this.raid_bosses = raid_bosses.map((boss) => modelOf(boss));
    this.raid_pass = raid_pass_data;
  }

  override render(): void {
    const callback = (groups: DropdownGroup[]) => this.sortFilterRaids(groups);
    const bar = this.framework.getPersistentView('raid_sort_filter', 'RaidSortFilterView', { callback });
    if (!bar) return;
    bar.render();
    this.sortFilterRaids(bar.settings.multi_dropdown_content);
  }

  sortFilterRaids(groups: DropdownGroup[]): void {
    const [direction, key, filter] = groups.map(({ data }) => data.find(({ active }) => active)?.key);
    this.sort(key as SortKey, direction as Direction);
    this.storeSortFilter(key as SortKey, direction as Direction);
    const { raid_pass } = this;
    const shown = this.raid_bosses.filter((raid) => isShown(raid, filter as Filter));
    const rows = shown.map((boss) => ({ boss, raid_pass }));
    drawRows(this, '#raid_collection', 'BossBattleListView', rows, this.getText('boss_list.none'));
  }

  storeSortFilter(key: SortKey, direction: Direction): void {
    this.framework.writeString(STORED.key, key);
    this.framework.writeString(STORED.direction, direction);
  }

  /** Sorts the raids. Those without a value come last in both directions. */
  sort(key: SortKey, direction: Direction): void {
    const worst = direction === 'asc' ? Infinity : -Infinity;
    const ranked = ({ attributes }: BossModel) => numberIn(VALUES[key](attributes) ?? worst);
    const sign = direction === 'asc' ? 1 : -1;
    this.raid_bosses.sort((one, other) => sign * (ranked(one) - ranked(other)) || 0);
  }
}

function isShown(raid: BossModel, filter: Filter): boolean {
  const { hp } = raid.get('health') ?? {};
  if (filter === 'alive') return numberIn(hp) > 0;
  return filter !== 'defeated' || (!isEmpty(hp) && numberIn(hp) === 0);
}
