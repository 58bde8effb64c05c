import { isTruthy, type Numeric } from '../../views/server-values';
import { ZEPView } from '../../views/zep-view';

interface RaidEvent {
  title?: string;
  /** Short summary for the closed panel, such as "60%". */
  status: { icon?: string; text?: Numeric }[];
  /** Opens the panel, because there is something to collect or to fight. */
  needsAttention?: unknown;
  /** Element id of the help icon, if there is one. */
  help?: string;
  contents_html: string;
}

/** Base of the panels for raid events. They are small until they are tapped, so that the raids stay visible. */
export abstract class RaidEventView extends ZEPView {
  /** Draws the panel. A redrawn panel stays open or closed. */
  protected drawEvent({ needsAttention, ...event }: RaidEvent): void {
    const isOpen = this.$('.raid-event').prop('open') ?? isTruthy(needsAttention);
    this.$el.html(this.markup('raid_event_template', [], event));
    this.$('.raid-event').prop('open', isOpen);
  }
}
