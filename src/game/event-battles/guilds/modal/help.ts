import type { HelpPart } from '../../family/modal/base-wars-modal';

type Part = HelpPart<'faction_wars'>;

export const INFO: Part[] = [['about', 'info_copy_1', 'info_copy_2']];

export const HELP: Part[] = [
  ['joining', 'join_copy'],
  ['divisions', 'divisions_copy'],
  ['battles', 'battles_copy_1', 'battles_copy_2'],
  ['war_tokens', 'tokens_copy_1', 'tokens_copy_2'],
  ['duty', 'duty_copy'],
];
