import $ from 'jquery';
import { Router } from '../application';
import { ZEPImageManager } from '../plugins';
import { listOf } from '../views/server-values';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { Journey } from './answers';
import { currentLocationIndex, type TravelSource, travel } from './travel';

interface TravelOptions {
  /** Selector of the element that the strip is drawn into. */
  target_el: string;
  source: TravelSource;
}

/** Width of a tile with the gap after it, in pixels. */
const TILE_WIDTH = 105;

/** Strip with the pictures of all locations. A tap travels there. */
@view<TravelView>({ events: { 'click .bb_travel_location': 'travel' } })
export class TravelView extends ZEPView {
  private options!: TravelOptions;

  postInit(options: TravelOptions): void {
    this.options = options;
  }

  load(journey?: Journey, { show_progress = true } = {}): void {
    if (!journey) return;
    const { target_el, source } = this.options;
    const currentIndex = currentLocationIndex(journey);
    const locations = listOf(journey.loc_item).map((location, index) => ({
      ...location,
      loc_src: ZEPImageManager.getImagePathFromUrl(location.loc_src),
      current: index === currentIndex,
      has_progress: show_progress && location.progress !== undefined,
    }));
    const vars = { ...journey, locations, quest: source === 'quest' };
    $(target_el).html(this.markup('travel_nav_template', 'quest', vars));
    this.setElement($('#travel_content'));
    // Shows the previous location too, to the left of the current one.
    this.$('#travel_scroll_container').scrollLeft(TILE_WIDTH * (currentIndex - 1));
  }

  travel({ currentTarget }: ViewEvent): void {
    const { source } = this.options;
    travel($(currentTarget).data('loc'), source, (answer) => {
      // Suppresses the card that tells the player where they have arrived.
      if (source === 'quest') this.framework.setFlag('direct_travel');
      Router.redirect(answer);
    });
  }
}
