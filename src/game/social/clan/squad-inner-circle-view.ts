import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { showPlayer } from '../../shell';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { faceOfAlly } from '../ally';
import type { Ally } from '../answers';
import type { Seat } from './answers';
import { squad } from './screens';

/** Places that fit on the arc around the fire. If there are more, they form a row that can be swiped. */
const MAX_SEATS_ON_ARC = 5;
/** Width of a place in that row, in percent of the picture. */
const SEAT_WIDTH = 23;

/** Draws the inner circle: the player's chosen allies around a fire. */
@view<SquadInnerCircleView>({
  events: {
    'click #bb_add_to_inner_circle': 'toggleFactionAddMode',
    'click .bb_inner_circle_remove': 'removeFromInnerCircle',
    'click .bb_inner_circle_profile': 'viewProfile',
  },
})
export class SquadInnerCircleView extends ZEPView {
  /** The places as they were last drawn, as JSON. */
  private drawnSeats = '';
  private memberIds: string[] = [];

  /** Draws the places only if they have changed, since new elements ignore taps at first. */
  override render(seats: readonly Seat[]): void {
    const known = this.drawnSeats;
    this.drawnSeats = JSON.stringify(seats);
    if (this.el.isConnected && this.drawnSeats === known) return;
    this.setElement($('#inner_circle_container'));
    const members = seats.filter((seat): seat is Ally => !flagIn(seat.empty) && seat.u_id !== undefined);
    const isOpen = this.$el.children().length > 0;
    const isMoving = isOpen && !OrrinMobile.shouldDisableAnimations();
    const isFull = seats.length > 0 && members.length === seats.length;
    const isRow = seats.length > MAX_SEATS_ON_ARC;
    // In a row, the button for adding an ally comes first: players would have to swipe to the end to find it.
    const placeOf = (place: number) =>
      isRow ? inRow((place + (isFull ? 0 : 1)) % seats.length, seats.length) : onArc(place, seats.length);
    const taken = members.map((ally, place) => ({
      ...faceOfAlly(ally),
      ...placeOf(place),
      // On the left half the remove button is at the left, where it doesn't cover the next name.
      is_left: !isRow && place < (seats.length - 1) / 2,
      joins: isMoving && !this.memberIds.includes(`${ally.u_id}`),
    }));
    this.memberIds = members.map(({ u_id }) => `${u_id}`);
    const vars = {
      fire: this.getImage('clan_fire'),
      cnt: members.length,
      max: seats.length,
      width: isRow ? seats.length * SEAT_WIDTH : 100,
      members: taken,
      // On the arc, the button for adding an ally takes the last place.
      empty: seats.slice(members.length, -1).map((_, place) => placeOf(members.length + place)),
      free: !isFull && placeOf(seats.length - 1),
    };
    this.$el.html(this.markup('inner_circle_template', ['squad', 'invite'], vars));
  }

  toggleFactionAddMode(): void {
    if (squad().isInAddMode()) squad().exitFactionAddMode();
    else squad().enterFactionAddMode();
  }

  removeFromInnerCircle(tap: ViewEvent): void {
    squad().removeFromInnerCircle(tap, tap.currentTarget.dataset.uid ?? '');
  }

  viewProfile({ currentTarget }: ViewEvent): void {
    showPlayer(currentTarget.dataset.uid ?? '');
  }
}

/** Returns a position on the arc around the fire, in percent of the picture. */
function onArc(place: number, places: number): { left: number; top: number } {
  const part = places > 1 ? place / (places - 1) : 0.5;
  return { left: 12 + 76 * part, top: 68 - 43 * Math.sin(Math.PI * part) };
}

/** Returns a position in the row, in percent. */
const inRow = (place: number, places: number) => ({ left: (100 * (place + 0.5)) / places, top: 47 });
