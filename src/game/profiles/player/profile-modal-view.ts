import $ from 'jquery';
import type { NoData } from '../../../framework/events';
import type { Markup } from '../../../framework/names';
import { addLayer, OrrinMobile } from '../../application';
import { boosts, chat, faction, giftChooser, inlineCard } from '../../application/navigation/screens';
import { openBountyCard } from '../../cards/fights/bounty';
import { ProfileModel } from '../../models';
import { attackPlayer, openPanel, shareLink } from '../../shell';
import { ABOVE_CARDS, showToast } from '../../views/notices';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { PlayerProfile, ProfileAnswer } from '../answers';
import { profileMarkup } from './profile-markup';
import type { ProfileResponsePanelView } from './profile-response-panel-view';

declare module '../../../framework/events' {
  interface AppEvents {
    /** A profile has opened over the current screen. */
    profile_modal_opened: NoData;
  }
  interface AppUserEvents {
    /** An ally was removed from the player's clan. All listeners use this spelling. */
    ally_droppped: Pick<PlayerProfile, 'u_id'>;
  }
}

/** Screens that show profiles in a layer of their own. Elsewhere a profile is a card. */
type Origin = 'boss' | 'faction_wars';
const LAYERS: Record<Origin, string> = {
  boss: '#boss_profile_container',
  faction_wars: '#faction_wars_ally_profile_container',
};

/** The profile of another player, with all actions. It opens over any screen. */
@view<ProfileModalView>({
  events: {
    'click .inline-close': 'inlineClose',
    'click .bb_view_faction': 'viewFaction',
    'click #profile-attack-action': 'attack',
    'click #profile-punch-action': 'punch',
    'click #profile-bounty-action': 'bounty',
    'click #profile-defend-action': 'displayDefendPanel',
    'click #profile-message-action': 'spawnMessageView',
    'click #profile-squad-message-action': 'spawnSquadMessageView',
    'click #profile-invite-action': 'invite',
    'click #profile-gift-action': 'sendGift',
    'click #profile-boost-action': 'sendBoost',
    'click #profile-drop-action': 'dropAlly',
    'click #profile_share_link': 'shareProfileLink',
  },
})
export class ProfileModalView extends ZEPView<ProfileModel<PlayerProfile>> {
  private origin?: Origin;

  postInit(): void {
    this.stopListening();
    this.model = new ProfileModel<PlayerProfile>();
    this.listenTo(this.model, 'change', this.redraw);
  }

  // --- opening and closing

  setUser({ profile }: ProfileAnswer, _overPage = false): void {
    this.setProfile(profile);
    this.origin = undefined;
    // The profile covers the page's header, because it needs the whole height.
    inlineCard().render('view_user_profile', undefined, true);
    this.framework.notify('profile_modal_opened', 'app');
  }

  setUserWithBreakout(answer: ProfileAnswer): void {
    this.setUser(answer);
  }

  /** Returns the profile's markup for a layer. The caller inserts it and then calls `setElement` on this view. */
  renderInjectable({ profile }: ProfileAnswer, origin: Origin): Markup {
    this.setProfile(profile);
    this.origin = origin;
    return this.content();
  }

  /** Shows the profile in the layer of another screen. */
  showWithin(origin: Origin, answer: ProfileAnswer): void {
    $(LAYERS[origin]).html(this.renderInjectable(answer, origin)).removeClass('hide');
    this.setElement($('#profile_modal_content'));
    addLayer(this, { close: this.inlineClose });
  }

  /** Returns the markup for the card or the layer. */
  content(): Markup {
    return profileMarkup(this, this.model.attributes, this.origin !== undefined);
  }

  closeProfileModal(): void {
    inlineCard().dismissCard();
  }

  inlineClose(): void {
    const { origin } = this;
    if (!origin) {
      this.closeProfileModal();
      return;
    }
    this.$el.remove();
    $(LAYERS[origin]).addClass('hide').empty();
    if (origin === 'faction_wars') this.framework.notify('faction_profile_modal_closed', 'faction_wars');
  }

  // --- hostile actions

  attack(tap: ViewEvent): void {
    OrrinMobile.logAnalyticsEvent('profile', { action: 'attack' });
    attackPlayer(this, tap, this.target);
  }

  async punch(tap: ViewEvent): Promise<void> {
    const isPresent = this.trackPresence();
    const answer = await this.buy(tap, `do_punch_target/${this.target}`);
    if (!answer) return;
    const { txn, err_code, msg } = answer.response ?? answer;
    const isRefused = flagIn(txn) === false;
    if (!isPresent()) showToast(isRefused ? 'failure' : 'success', `${msg ?? ''}`, ABOVE_CARDS);
    else if (isRefused && err_code === 'punch_stamina_error') inlineCard().render('no_stamina', { key: 'punch' }, true);
    else {
      const tell = (panel: ProfileResponsePanelView) => panel.response('punch', answer);
      openPanel('profile_response_panel_view', 'ProfileResponsePanelView', tell, { options: { modal_view: this } });
    }
  }

  bounty(): void {
    const { u_id, name } = this.model.attributes;
    openBountyCard(this, { u_id, name });
  }

  displayDefendPanel(): void {
    const { blacklist_enabled, blacklisted } = this.model.attributes;
    const marks = { blacklist_enabled: flagIn(blacklist_enabled), blacklisted: flagIn(blacklisted) };
    openPanel('profile_defense_panel_view', 'ProfileDefensePanelView', (panel) => panel.render(marks), {
      options: { modal_view: this },
    });
  }

  // --- friendly actions

  spawnMessageView(): void {
    OrrinMobile.setAnalyticsScreen('profile_compose_public_message');
    this.composeMessage((to) => chat().renderPublicMessageComposer(to));
  }

  spawnSquadMessageView(): void {
    OrrinMobile.setAnalyticsScreen('profile_compose_private_message');
    this.composeMessage((to) => chat().renderPrivateMessageComposer(to));
  }

  invite(tap: ViewEvent): void {
    OrrinMobile.logAnalyticsEvent('profile', { action: 'send_invite' });
    this.transact(tap, `invite_user/${this.target}`, {
      expects: 'txn',
      draw: () => showToast('send', this.getText('profile_modal.invite_success'), ABOVE_CARDS),
      refused: (msg = this.getText('profile_modal.invite_fail')) => showToast('failure', msg, ABOVE_CARDS),
      refresh: 'nothing',
    });
  }

  sendGift(): void {
    OrrinMobile.logAnalyticsEvent('profile', { action: 'send_gift' });
    this.chooseGift();
  }

  /** Opens the choice of a gift for a player, without showing the profile. */
  sendUserGift({ profile }: ProfileAnswer): void {
    this.setProfile(profile);
    this.chooseGift();
  }

  sendBoost(): void {
    this.inlineClose();
    boosts().render();
  }

  shareProfileLink(): void {
    shareLink('profile', `profile/user/${this.target}/`);
  }

  viewFaction({ currentTarget }: ViewEvent): void {
    const { factionid } = currentTarget.dataset;
    if (factionid) faction().loadFaction(factionid);
  }

  // --- removal from the clan

  dropAlly(): void {
    const options = { modal_view: this };
    const key = 'profile_drop_confirmation_panel_view';
    openPanel(key, 'ProfileDropConfirmationPanelView', (panel) => panel.render(), { options });
  }

  async dropAllyConfirmation(tap: ViewEvent): Promise<void> {
    OrrinMobile.logAnalyticsEvent('profile', { action: 'drop_ally' });
    const { model, target } = this;
    const refresh = () => {
      if (target === this.target) this.refreshFrom(`view_profile/${target}`, this.refresh, 'profile');
    };
    // Any answer that isn't a refusal means success.
    const isDone = await this.transact(tap, `drop_ally/${target}`, { expects: () => true, refresh });
    if (!isDone) return;
    this.framework.notify('ally_droppped', 'app_user', { u_id: target });
    if (target !== this.target) return;
    model.set({ ally: false });
    // The player can be attacked now: load the new actions.
    refresh();
  }

  private refresh(profile: PlayerProfile): void {
    const wasAlly = flagIn(this.model.get('ally'));
    this.setProfile(profile);
    this.redraw();
    // The server may have removed the ally before its answer got lost.
    if (wasAlly && !flagIn(profile.ally)) this.framework.notify('ally_droppped', 'app_user', { u_id: this.target });
  }

  private get target(): PlayerProfile['u_id'] {
    return this.model.get('u_id');
  }

  /** Replaces the profile, including fields that the new one lacks. */
  private setProfile(profile: PlayerProfile | null = {}): void {
    this.model.clear({ silent: true }).set(profile ?? {}, { silent: true });
  }

  /** Redraws the profile if it is still open. */
  private redraw(): void {
    if (this.el.isConnected) this.$el.empty().append($(this.content()).children());
  }

  private composeMessage(compose: (to: { u_id: number | string; name: string }) => void): void {
    const { u_id = '', name = '' } = this.model.attributes;
    this.inlineClose();
    compose({ u_id, name });
  }

  private chooseGift(): void {
    giftChooser().reRenderShare({ single_share_modal: true, u_id: Number(this.target) });
  }
}
