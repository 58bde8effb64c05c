import { type ViewEvent, view, ZEPView } from '../../../plugins/zep-view';
import type { RaidGamesData } from './answers';

/** Teams that race each other. Nothing is drawn yet. */
@view<RaidGamesView>({ className: 'hide' })
export class RaidGamesView extends ZEPView {
  postInit(_options: { games: RaidGamesData }): void {}

  // The card in which teams are switched has the same buttons.
  selectTeam(_tap: ViewEvent): void {}
  joinTeam(_tap: ViewEvent): void {}
  enableSwitch(_tap: ViewEvent): void {}
}
