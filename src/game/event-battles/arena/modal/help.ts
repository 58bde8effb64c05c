import type { HelpPart } from '../../family/modal/base-wars-modal';

type Part = HelpPart<'battle_arena'>;

export const INFO: Part[] = [['about', 'info_copy_1', 'info_copy_2', 'info_copy_3']];

/** Sorted by when new players need each topic. */
export const HELP: Part[] = [
  ['score', 'score_copy_1', 'score_copy_2'],
  ['phases', 'phases_copy_1', 'phases_copy_2', 'phases_copy_3'],
  ['returning', 'returning_copy_1', 'returning_copy_2'],
  ['ranking', 'ranking_copy'],
  ['rewards', 'rewards_copy'],
  ['joining', 'join_copy_1', 'join_copy_2'],
  ['nicknames', 'nicknames_copy'],
  ['perks', 'perks_copy_1', 'perks_copy_2', 'perks_copy_3'],
  ['battle_xp', 'battle_xp_copy_1', 'battle_xp_copy_2'],
  ['attacking', 'attacking_copy_1', 'attacking_copy_2', 'attacking_copy_3', 'attacking_copy_4'],
  ['defensive_stance', 'defensive_copy_1', 'defensive_copy_2', 'defensive_copy_3'],
  ['health', 'health_copy_1', 'health_copy_2', 'health_copy_3', 'health_copy_4'],
];
