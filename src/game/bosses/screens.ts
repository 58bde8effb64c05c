import { screen } from '../application/navigation/screens';

/** The page of all bosses, which does what its cards ask for. */
export const bossList = screen('battle_sub_view', 'BattleSubView');
