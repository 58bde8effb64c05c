import type { BlacklistModel } from '../../models';
import { faceOf, openPanel, showPlayer } from '../../shell';
import { view, ZEPView } from '../../views/zep-view';
import type { Blacklisted } from './answers';

@view<BlacklistItemView>({
  tagName: 'li',
  events: {
    'click .bb_blacklist_view_profile': 'viewProfile',
    'click .bb_remove_from_blacklist': 'getRemoveFromBlacklistPanel',
  },
})
export class BlacklistItemView extends ZEPView<BlacklistModel<Blacklisted>> {
  postInit({ model }: { model: BlacklistModel<Blacklisted> }): void {
    this.model = model;
    this.listenTo(model, 'change', () => this.render());
  }

  override render(): void {
    const { attributes: record } = this.model;
    this.$el.html(this.markup('blacklist_item_template', 'counters', { ...record, ...faceOf({ name: record.alias }) }));
  }

  viewProfile(): void {
    showPlayer(this.model.attributes.b_id);
  }

  getRemoveFromBlacklistPanel(): void {
    const { attributes: record } = this.model;
    openPanel('blacklist_panel_view', 'BlacklistPanelView', (panel) => panel.render(record));
  }
}
