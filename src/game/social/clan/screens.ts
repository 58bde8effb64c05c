/*
 * Lets the clan's views reach each other through functions such as `squad()`, made from a key and
 * a class name, without importing the classes.
 */
import { screen } from '../../application/navigation/screens';

export { invites } from '../invites/screens';

export const referrals = screen('referrals_view', 'ReferralsView');
export const squad = screen('squad_view', 'SquadView');
export const circle = screen('squad_inner_circle_view', 'SquadInnerCircleView');
export const list = screen('squad_list_view', 'SquadListView');
export const sorter = screen('x_alliance_sort_filter', 'XAllianceSortFilterView');
