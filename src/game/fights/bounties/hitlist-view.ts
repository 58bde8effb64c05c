import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { BattleModel } from '../../models';
import { drawRows } from '../../shell';
import { askInBackground } from '../../views/requests';
import { flagIn, listOf } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { Bounty, Hitlist } from '../answers';

declare module '../../../framework/names' {
  interface ViewKeys {
    hitlist_view: 'HitlistView';
  }
}

/** List of players with a bounty. */
@view<HitlistView>({
  events: {
    'click .bb_hitlist_refresh': 'refresh',
    'click .bb_hitlist_disabled': 'openOtherPlatform',
    'click .blk_hl': 'logInterest',
  },
})
export class HitlistView extends ZEPView {
  override render({ battle, disabled, locked }: Hitlist): void {
    OrrinMobile.setAnalyticsScreen('hitlist');
    const bounties = listOf(battle);
    const none = !bounties.length && { disabled: flagIn(disabled), locked };
    $('#boss_collection').html(this.markup('hit_list_template', 'fight', { none }));
    this.setElement($('#hit_list_content'));
    const rows = bounties.map((bounty) => ({ model: new BattleModel<Bounty>(bounty) }));
    drawRows(this, '#hitlist', 'BattleListItemView', rows);
  }

  refresh(): void {
    this.ask('load_hitlist/', (answer) => {
      this.render(answer);
      // The bounties may be the same as before. The animation shows that they were reloaded.
      this.$('#hitlist').toggleClass('in-turn', !OrrinMobile.shouldDisableAnimations());
    });
  }

  openOtherPlatform({ currentTarget }: ViewEvent): void {
    const addresses: Record<string, string | undefined> = this.framework.config('appstore_url');
    const { applink } = addresses;
    const { type = '' } = currentTarget.dataset;
    const address = { ...addresses, facebook: applink && `${applink}?d=facebook`, tesselplay: applink }[type];
    if (address) this.framework.openWebPage(address);
  }

  logInterest(): void {
    askInBackground('log_hl_click');
  }
}
