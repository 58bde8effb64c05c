import { isTruthy, type Numeric } from '../../views/server-values';
import { ZEPView } from '../../views/zep-view';

interface RaidEvent {
  title?: string;
  /** How it stands, in a word or two. */
  news: { icon?: string; text?: Numeric }[];
  /** Something is there to be taken or fought, and must not be missed. */
  calls?: unknown;
  /** The id of an icon that explains it. */
  help?: string;
  contents_html: string;
}

/** Something that goes on beside the raids. It is a low tile until it is tapped, so that the raids stay in sight. */
export abstract class RaidEventView extends ZEPView {
  /** Drawn anew it stays as the player left it. */
  protected drawEvent({ calls, ...event }: RaidEvent): void {
    const isOpen = this.$('.raid-event').prop('open') ?? isTruthy(calls);
    this.$el.html(this.markup('raid_event_template', [], { ...event }));
    this.$('.raid-event').prop('open', isOpen);
  }
}
