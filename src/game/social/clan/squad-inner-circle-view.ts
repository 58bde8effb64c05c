import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { showPlayer } from '../../shell';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { faceOfAlly } from '../ally';
import type { Ally } from '../answers';
import type { Seat } from './answers';
import { squad } from './screens';

/** As many find room around the fire. More sit in a row that can be swiped, */
const AROUND = 5;
/** each on so much of the picture's width, in percent. */
const ROOM = 23;

/** The allies who are dearest to the player, around one fire. */
@view<SquadInnerCircleView>({
  events: {
    'click #bb_add_to_inner_circle': 'toggleFactionAddMode',
    'click .bb_inner_circle_remove': 'removeFromInnerCircle',
    'click .bb_inner_circle_profile': 'viewProfile',
  },
})
export class SquadInnerCircleView extends ZEPView {
  /** As it was last drawn. */
  private seats = '';
  private seated: string[] = [];

  /** In place only where somebody has come or gone: what is new hears no taps at first. */
  override render(seats: readonly Seat[]): void {
    const known = this.seats;
    this.seats = JSON.stringify(seats);
    if (this.el.isConnected && this.seats === known) return;
    this.setElement($('#inner_circle_container'));
    const members = seats.filter((seat): seat is Ally => !flagIn(seat.empty) && seat.u_id !== undefined);
    const isOpen = this.$el.children().length > 0;
    const isMoving = isOpen && !OrrinMobile.shouldDisableAnimations();
    const isFull = seats.length > 0 && members.length === seats.length;
    const isRow = seats.length > AROUND;
    // In a row the way in stands first, where it is seen.
    const placeOf = (place: number) =>
      isRow ? inRow((place + (isFull ? 0 : 1)) % seats.length, seats.length) : onArc(place, seats.length);
    const taken = members.map((ally, place) => ({
      ...faceOfAlly(ally),
      ...placeOf(place),
      // The cross would lie on the next name.
      is_left: !isRow && place < (seats.length - 1) / 2,
      joins: isMoving && !this.seated.includes(`${ally.u_id}`),
    }));
    this.seated = members.map(({ u_id }) => `${u_id}`);
    const vars = {
      fire: this.getImage('clan_fire'),
      cnt: members.length,
      max: seats.length,
      width: isRow ? seats.length * ROOM : 100,
      members: taken,
      // The way in stands at the end of the arc, wherever there is room.
      empty: seats.slice(members.length, -1).map((_, place) => placeOf(members.length + place)),
      // Where the server doesn't say how many there are, it says whether there is one.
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

/** On an arc around the fire, open towards the player. In percent of the picture. */
function onArc(place: number, places: number): { left: number; top: number } {
  const part = places > 1 ? place / (places - 1) : 0.5;
  return { left: 12 + 76 * part, top: 68 - 43 * Math.sin(Math.PI * part) };
}

/** Side by side. */
const inRow = (place: number, places: number) => ({ left: (100 * (place + 0.5)) / places, top: 47 });
