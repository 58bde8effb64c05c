import { OrrinMobile } from '../../application';

/** Filters of the job room. They match the badges of the links. */
const FILTERS = [
  { id: 'filter-all', label: 'ALL' },
  { id: 'filter-raid', label: 'RAID' },
  { id: 'filter-boss', label: 'BOSS' },
  { id: 'filter-recruit', label: 'RECRUIT' },
  { id: 'filter-help', label: 'HELP' },
  { id: 'filter-group', label: 'GROUP', badge: 'JOIN GROUP' },
] as const;
type Filter = (typeof FILTERS)[number];

const STORED_AS = 'chat_filter_option';

const chosen = (): Filter => {
  const kept = OrrinMobile.framework.getString(STORED_AS);
  return FILTERS.find(({ id }) => id === kept) ?? FILTERS[0];
};

export const choose = (id: string): boolean => OrrinMobile.framework.writeString(STORED_AS, id);

export const isChosen = (id: Filter['id']): boolean => chosen().id === id;

/** Returns the filters for the template. */
export const filters = (): object[] => FILTERS.map((filter) => ({ ...filter, isChosen: filter === chosen() }));

export function matches(badge: string): boolean {
  const filter = chosen();
  return filter.id === 'filter-all' || badge === ('badge' in filter ? filter.badge : filter.label);
}
