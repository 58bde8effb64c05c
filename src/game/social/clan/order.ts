import { OrrinMobile } from '../../application';

/** Sort order and filter of the allies, by the server's names. */
export interface Order {
  sort: string;
  filter: string;
}

const SORT = 'helper_alliance_sort_value';
const FILTER = 'helper_alliance_filter_value';

export const FILTERS = ['all', 'ally', 'top_ally', 'faction', 'no_faction'] as const;

/** Returns the player's last choice. Choices that no longer exist are replaced by the first option. */
export function savedOrder(): Order {
  const { framework } = OrrinMobile;
  const sorts = framework.config('alliance_sort_keys');
  const kept = (key: string, offered: readonly string[]) => {
    const value = framework.getString(key);
    return offered.find((one) => one === value) ?? offered[0] ?? '';
  };
  return { sort: kept(SORT, sorts), filter: kept(FILTER, FILTERS) };
}

export function saveOrder({ sort, filter }: Order): void {
  const { framework } = OrrinMobile;
  for (const [key, value] of [
    [SORT, sort],
    [FILTER, filter],
  ] as const) {
    if (framework.getString(key) !== value) framework.writeString(key, value);
  }
}
