import $ from 'jquery';
import type { Path } from '../../../framework/names';
import { addLayer, load, OrrinMobile, player, Router } from '../../application';
import { loadLastBosses } from '../../application/navigation/router-requests';
import * as screens from '../../application/navigation/screens';
import { view, ZEPView } from '../../views/zep-view';

/** Entries of the menu. `header` is the title of the screen that an entry opens. */
const ENTRIES = [
  { name: 'quest', icon: 'icon-adventures', header: 'header.quest' },
  { name: 'battles', icon: 'icon-fight', header: 'header.battle' },
  { name: 'bosses', icon: 'icon-bosses', header: 'header.bosses' },
  { name: 'home', icon: 'icon-home', header: 'header.home' },
] as const;

/** Duration of the slide animation. */
const SLIDE_MS = 400;

/** The menu of shortcuts that opens below the header's title. */
@view<QuickMenuView>({
  events: {
    'click #bb_quick_menu_quest': 'openQuests',
    'click #bb_quick_menu_battles': 'openBattles',
    'click #bb_quick_menu_bosses': 'openBosses',
    'click #bb_quick_menu_home': 'openHome',
    'click #alert_shade': 'tearDown',
  },
})
export class QuickMenuView extends ZEPView {
  override render(): void {
    const entries = ENTRIES.map(({ name, icon, header }) => {
      const active = screens.header().isTitled(header);
      return {
        id: `bb_quick_menu_${active ? 'active' : name}`,
        icon,
        active,
        title: this.getText(`home.quick_${name}`),
        desc: name === 'quest' ? this.describeLocation() : this.getText(`home.quick_${name}_desc`),
      };
    });
    this.setElement($(this.framework.html('quick_view_menu_template', { entries })));
    this.$el.prependTo('#game_container');
    OrrinMobile.logAnalyticsEvent('quick_menu', { target: $('#app_title').text().toLowerCase() });
    // Forces a layout, without which the menu wouldn't slide in.
    this.$el.height();
    this.slide(true);
    addLayer(this, { el: this.$('.shade')[0], close: this.tearDown });
  }

  openQuests(): void {
    this.navTo('load_quest/');
  }

  openBattles(): void {
    this.navTo('load_battle_list/');
  }

  openBosses(): void {
    this.navTo(loadLastBosses());
  }

  openHome(): void {
    this.navTo('load_home_new/');
  }

  navTo(path: Path): void {
    load(path, (answer) => Router.redirect(answer), { ignore_lock: false, req_id: 'QuickMenuView.navTo' });
    this.tearDown();
  }

  /** Closes the menu. It removes only its own element, because a new menu may be open by the end of the animation. */
  tearDown(): void {
    this.slide(false);
    const menu = this.$el.attr('inert', '');
    setTimeout(() => menu.remove(), SLIDE_MS);
  }

  private describeLocation(): string {
    const place = player().get('loc_name');
    return place ? `${this.getText('home.quick_quest_desc')} ${place}` : '';
  }

  private slide(open: boolean): void {
    this.$el.toggleClass('open', open);
    this.$('#quick_menu_button_cont').toggleClass('translate-neg-275', !open);
  }
}
