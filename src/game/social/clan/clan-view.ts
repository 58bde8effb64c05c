/*
 * Loads the clan's page and opens it on one of three tabs, or without tabs for beginners. The
 * methods that start with `show` request the data, and only the arrived answer leads to `open`, so
 * a failed request leaves the former screen in place. `open` draws the frame and lets the invites,
 * referrals or squad view fill it.
 */
import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import type { TextKey } from '../../../framework/names';
import { enterContext, load, player } from '../../application';
import type { Context } from '../../application/navigation/contexts';
import { header } from '../../application/navigation/screens';
import { view, ZEPView } from '../../views/zep-view';
import type { InviteAnswer } from '../invites/answers';
import type { ReferralsAnswer } from '../referrals/answers';
import type { ClanAnswer } from './answers';
import { invites, referrals, squad } from './screens';

/** Keys of the tabs' titles, by tab. */
const TABS = { invite: 'invite_tab', referrals: 'referrals_tab', captains: 'captain_tab' } as const;
type Tab = keyof typeof TABS;

/** The player's clan, with tabs for invites, referrals and members. */
@view<ClanView>({
  events: {
    'click .show-invite': 'showInvite',
    'click .show-referrals': 'showReferrals',
    'click .show-captains': 'showCaptains',
  },
})
export class ClanView extends ZEPView {
  postInit(): void {
    this.framework.subscribe(this, 'app_user');
  }

  /** A profile over the list can remove an ally from the clan. */
  handleEvent(...[event, data]: EventOn<'app_user'>): void {
    // This view stays subscribed after the player has gone to another screen, so the list must be
    // looked for in the page first. Without that check, an ally dropped elsewhere would cause
    // requests and drawing for a list that isn't there.
    if (event === 'ally_droppped' && $('#squad_content').length) squad().removeAlly(data.u_id);
  }

  showInvite(): Promise<void> {
    return load('load_clan/', (answer) => this.loadInvite(answer));
  }

  /** Shows the invites without the other tabs, for beginners. */
  showFtueInvites(): Promise<void> {
    return load('load_clan_ftue/', (answer) => this.open(undefined, 'squad_view', () => invites().render(answer)));
  }

  showReferrals(): Promise<void> {
    return load('load_referrals/', (answer) => this.loadReferrals(answer));
  }

  showCaptains(): Promise<void> {
    const data = { sort: 'level', filter: 'top_ally' };
    return load('load_squad/', (answer) => this.loadSquad(answer), { data });
  }

  loadInvite(answer: InviteAnswer): void {
    this.open('invite', 'squad_view', () => invites().render(answer));
  }

  loadReferrals(answer: ReferralsAnswer): void {
    this.open('referrals', 'referrals_view', () => referrals().render(answer));
  }

  loadSquad(answer: ClanAnswer): void {
    this.open('captains', 'captains_view', () => squad().render(answer));
  }

  /**
   * Keep the order: the frame must be in the page before `draw` fills it, and the next beginners'
   * step is highlighted last, when its target can exist. With `shown` undefined the template gets
   * no tabs at all.
   */
  private open(shown: Tab | undefined, context: Context, draw: () => void): void {
    header().setTitle(this.getText('header.clan'));
    const tabs = Object.entries(TABS).map(([tab, text]) => {
      return { tab, title: this.getText(`clan.${text}` as TextKey), chosen: tab === shown };
    });
    $('#game_content').html(this.markup('clan_view_template', 'clan', { tabs: shown && { tabs } }));
    // `html` has just replaced the former elements, so the view must be bound to the new ones, or
    // taps on the tabs would do nothing.
    this.setElement($('#clan_data').parent());
    draw();
    enterContext(this, 'inline', context);
    player().ftue_router?.highlightNextStep();
  }
}
