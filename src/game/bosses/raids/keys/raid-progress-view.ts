import $ from 'jquery';
import { load, Router } from '../../../application';
import { showRaids } from '../../../application/navigation/router-shortcuts';
import { inlineCard } from '../../../application/navigation/screens';
import { pictureUrlOf } from '../../../shell';
import { listOf } from '../../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import type { RaidKeyProgress } from './answers';

/**
 * The four keys that summon a raid boss, each with a button that leads to its location. The view also handles the other
 * buttons of the card around it.
 */
@view<RaidProgressView>({
  events: { 'click .zone-travel-btn': 'goToQuestZone', 'click .summon-boss-btn': 'showBosses' },
})
export class RaidProgressView extends ZEPView {
  override render({ key_0, key_1, key_2, key_3 }: RaidKeyProgress): void {
    this.setElement($('#inline_card_container'));
    const keys = listOf([key_0, key_1, key_2, key_3]).map((key) => ({ ...key, src: pictureUrlOf(key.image) }));
    const markup = this.markup('raid_progress_alert_template', 'raid', { keys });
    this.$('#alert_raid_progress_container').html(markup);
  }

  goToQuestZone({ currentTarget }: ViewEvent): void {
    inlineCard().dismissCard();
    load(`do_location/${currentTarget.dataset.zone}`, Router.redirect);
  }

  showBosses(): void {
    inlineCard().dismissCard();
    showRaids();
  }
}
