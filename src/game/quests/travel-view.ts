import $ from 'jquery';
import { Router } from '../application';
import { ZEPImageManager } from '../plugins';
import { listOf } from '../views/server-values';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { Journey } from './answers';
import { placeIn, type TravelSource, travel } from './travel';

interface TravelOptions {
  /** Where the strip is drawn. */
  target_el: string;
  source: TravelSource;
}

/** A tile and the gap after it, in pixels. */
const STEP = 105;

/** All locations side by side, to travel by a tap. */
@view<TravelView>({ events: { 'click .bb_travel_location': 'travel' } })
export class TravelView extends ZEPView {
  private options!: TravelOptions;

  postInit(options: TravelOptions): void {
    this.options = options;
  }

  load(journey?: Journey, { show_progress = true } = {}): void {
    if (!journey) return;
    const { target_el, source } = this.options;
    const here = placeIn(journey);
    const locations = listOf(journey.loc_item).map((location, index) => ({
      ...location,
      loc_src: ZEPImageManager.getImagePathFromUrl(location.loc_src),
      current: index === here,
      has_progress: show_progress && location.progress !== undefined,
    }));
    const vars = { ...journey, locations, quest: source === 'quest' };
    $(target_el).html(this.markup('travel_nav_template', 'quest', vars));
    this.setElement($('#travel_content'));
    // The player's location comes second, so that the way back is seen too.
    this.$('#travel_scroll_container').scrollLeft(STEP * (here - 1));
  }

  travel({ currentTarget }: ViewEvent): void {
    const { source } = this.options;
    travel($(currentTarget).data('loc'), source, (answer) => {
      // Who has chosen the picture needn't be told where they are.
      if (source === 'quest') this.framework.setFlag('direct_travel');
      Router.redirect(answer);
    });
  }
}
