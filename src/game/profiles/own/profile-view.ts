import $ from 'jquery';
import { load, player } from '../../application';
import type { RoutedAnswer } from '../../application/answers';
import { arming, faction, inlineCard } from '../../application/navigation/screens';
import { shareLink } from '../../shell';
import { flagIn, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { OwnProfileAnswer } from '../answers';
import { account, stats, vanity } from './screens';

const TABS = { profile: account, stats, vanity };
type Tab = keyof typeof TABS;

/** Longer names get a smaller font size. */
const MAX_SHORT_NAME_LENGTH = 12;

/** The player's own profile: a picture, the trophy case and the tabs that the server offers. */
@view<ProfileView>({
  events: {
    'click .profile-tab-button': 'showTab',
    'click #profile_share_link': 'shareProfileLink',
    'click .bb_view_faction': 'viewFaction',
    'click .vanity-badge-sister-game': 'spawnOGModal',
    'click .trophy-case-item-container': 'viewEditTrophyCase',
  },
})
export class ProfileView extends ZEPView {
  /** The visible tabs, in the order in which the server first offered them. */
  private tabs: Tab[] = ['profile'];
  private tab: Tab = 'profile';
  private trophy_case?: OwnProfileAnswer['trophy_case'];

  // --- methods for other features

  /** Draws the profile. Loads it first if the answer lacks one, which can happen after choosing a character. */
  loadProfile(answer?: OwnProfileAnswer): void {
    if (answer?.profile) this.render(answer, 'profile');
    else load('load_profile_view/profile', (fresh) => this.render(fresh, 'profile'));
  }

  loadVanity(answer?: OwnProfileAnswer): void {
    if (answer) this.render(answer, 'vanity');
    else load('load_profile_view/vanity', (fresh) => this.render(fresh, 'vanity'));
  }

  loadStats(answer?: OwnProfileAnswer): void {
    if (answer) this.render(answer, 'stats');
    else load('load_profile_view/stats', (fresh) => this.render(fresh, 'stats'));
  }

  loadArming(answer: RoutedAnswer): void {
    arming().render(answer);
  }

  goToArming(): void {
    load('load_arming/', (answer) => this.loadArming(answer));
  }

  /** Opens the card about the sister game. */
  spawnOGModal(): void {
    inlineCard().render('og_modal');
  }

  closeModal(): void {
    account().closeModal();
  }

  // --- the page

  override render(answer: OwnProfileAnswer, tab: Tab): void {
    const { profile, trophy_case, profile_stats_tab, profile_vanity_tab } = answer;
    this.updateTab('stats', profile_stats_tab?.show_stats);
    this.updateTab('vanity', profile_vanity_tab?.show_vanity);
    if (this.tabs.includes(tab)) this.tab = tab;
    this.trophy_case = trophy_case;

    const { name = '' } = player().attributes;
    const vars = {
      profile,
      name,
      long: `${name}`.length > MAX_SHORT_NAME_LENGTH,
      ground: this.getImage('own_sky'),
      // The server may send a map in place of a list. Empty places must stay.
      trophies: trophy_case && Object.values(trophy_case).map((slot) => slot ?? {}),
      tabs: this.tabs.length > 1 && this.tabs.map((key) => this.tabVars(key, profile_vanity_tab?.has_new_vanity)),
    };
    $('#game_content').html(this.markup('profile_content_container_template', ['profile', 'profile_tabs'], vars));
    this.setElement($('#profile_content'));
    this.renderCharacterAvatarVanity();
    TABS[this.tab]().render(answer);
  }

  /** Draws the player's picture. Call it again after the player's vanity items have changed. */
  renderCharacterAvatarVanity(): void {
    const { psrc, src, vanity_data } = player().attributes;
    const { width } = this.framework.config('character_image_options').profile;
    const worn = this.tabs.includes('vanity') ? vanity_data : {};
    const vars = { psrc: psrc ?? src, vanity_data: { badge_limit: 1, ...worn, width } };
    this.$('#profile_image_wrapper').html(this.framework.html('vanity_character_image', vars));
  }

  // --- taps

  showTab({ currentTarget }: ViewEvent): void {
    const { tab } = currentTarget.dataset;
    if (tab === 'vanity') this.loadVanity();
    else if (tab === 'stats') this.loadStats();
    else this.loadProfile();
  }

  shareProfileLink({ currentTarget }: ViewEvent): void {
    shareLink('profile', `profile/user/${player().get('user_id')}/`, { name: currentTarget.dataset.name });
  }

  viewFaction(): void {
    const id = player().get('faction_id');
    if (id) faction().loadFaction(id);
  }

  /** Opens the trophy case. A tapped trophy is selected there, to be swapped for another. */
  viewEditTrophyCase({ currentTarget }: ViewEvent): void {
    const { ach_id } = currentTarget.dataset;
    const { trophy_case } = this;
    const editor = this.framework.getPersistentView('edit_trophy_case_view', 'EditTrophyCaseView', { trophy_case });
    if (editor) editor.loadTrophyCase(ach_id ? numberIn(ach_id) : false, !trophy_case);
  }

  private updateTab(tab: Tab, isOffered: unknown): void {
    const shows = flagIn(isOffered);
    if (shows === false) this.tabs = this.tabs.filter((key) => key !== tab);
    else if (shows && !this.tabs.includes(tab)) this.tabs.push(tab);
  }

  private tabVars(tab: Tab, hasNewVanity: unknown): object {
    const isNew = tab === 'vanity' && flagIn(hasNewVanity);
    return { tab, title: this.getText(`profile_tabs.${tab}`), chosen: tab === this.tab, isNew };
  }
}
