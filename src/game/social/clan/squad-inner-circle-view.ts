import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { showPlayer } from '../../shell';
import { flagIn } from '../../views/reading';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { faceOfAlly } from '../ally';
import type { Ally } from '../answers';
import type { Seat } from './answers';
import { squad } from './screens';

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
    const taken = members.map((ally, place) => ({
      ...faceOfAlly(ally),
      ...placeOf(place, seats.length),
      // The cross would lie on the next name.
      is_left: place < (seats.length - 1) / 2,
      joins: isMoving && !this.seated.includes(`${ally.u_id}`),
    }));
    this.seated = members.map(({ u_id }) => `${u_id}`);
    const vars = {
      fire: this.getImage('clan_fire'),
      cnt: members.length,
      max: seats.length,
      members: taken,
      // The way in stands at the end of the arc, wherever there is room.
      empty: seats.slice(members.length, -1).map((_, place) => placeOf(members.length + place, seats.length)),
      // Where the server doesn't say how many there are, it says whether there is one.
      free: (members.length < seats.length || !seats.length) && placeOf(seats.length - 1, seats.length),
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
function placeOf(place: number, places: number): { left: number; top: number } {
  const part = places > 1 ? place / (places - 1) : 0.5;
  return { left: 12 + 76 * part, top: 68 - 43 * Math.sin(Math.PI * part) };
}
