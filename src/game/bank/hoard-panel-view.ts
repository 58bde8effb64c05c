import { footer, inlineCard, shop } from '../application/navigation/screens';
import { BottomPanelView } from '../shell';
import { view } from '../views/zep-view';

/** What gold and favor points are good for, and the ways there. */
@view<HoardPanelView>({
  events: {
    'click #hoard_panel_go_to_bank': 'openBank',
    'click #hoard_panel_go_to_property': 'openLand',
    'click #hoard_panel_go_to_inventory': 'openInventory',
    'click #hoard_panel_go_to_shop': 'openStore',
  },
})
export class HoardPanelView extends BottomPanelView {
  override render(): void {
    this.framework.notify('launching_hoard_panel', 'panel');
    this.drawContent(this.markup('hoard_panel_template', 'hoard_panel'));
    // Some of them may be locked.
    this.framework.notify('hoard_panel_launched', 'panel', { context: 'hoard_panel' });
  }

  openBank(): void {
    this.close();
    inlineCard().render('bank');
  }

  openLand(): void {
    shop().showLand();
    this.close();
  }

  openInventory(): void {
    shop().showInventory();
    this.close();
  }

  openStore(): void {
    footer().navShop();
    this.close();
  }
}
