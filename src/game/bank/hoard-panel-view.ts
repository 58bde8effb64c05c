import { footer, inlineCard, shop } from '../application/navigation/screens';
import { BottomPanelView } from '../shell';
import { view } from '../views/zep-view';

/** Panel that explains gold and favor points, with links to where they are spent. */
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
    // Other features listen to this event and lock some of the buttons.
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
