import $ from 'jquery';
import type { EventOn } from '../../../../framework/events';
import { enterContext, OrrinMobile, player } from '../../../application';
import { achievements, gifts, header, inlineCard, profile, screen } from '../../../application/navigation/screens';
import { isEmpty, numberIn } from '../../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import type { OwnProfileAnswer } from '../../answers';
import { openNameCard } from './new-name';

const contracts = screen('profile_contracts_view', 'ProfileContractsView');
const characterChoice = screen('legacy_char_select_view', 'LegacyCharSelectView');
const profileWindow = screen('profile_window_view', 'ProfileWindowView');

/** Stats that skill points can raise. These are the maximum values; the header shows the current ones. */
const VITALS = [
  { key: 'energy', value: 'en_max' },
  { key: 'stamina', value: 'st_max' },
  { key: 'health', value: 'hp_max' },
  { key: 'attack', value: 'att' },
  { key: 'defense', value: 'def' },
] as const;

const INVENTORY_PATHS = {
  weapon: 'load_arming_data/weapon',
  soldier: 'load_arming_data/soldier',
  land: 'load_user_land/',
} as const;
type InventoryKind = keyof typeof INVENTORY_PATHS;

/** The first tab of the profile: the player's stats, the profile menu, the Elite Chieftains and the inventory. */
@view<ProfileAccountSubView>({
  events: {
    'click #profile_launch_skill_modal': 'raiseSkills',
    'click #bb_profile_arming': 'goToArming',
    'click #bb_profile_bank': 'openHoard',
    'click #bb_profile_char': 'chooseCharacter',
    'click #bb_profile_name': 'changeName',
    'click #bb_profile_wishlist': 'openWishlist',
    'click #bb_profile_achievements': 'openAchievements',
    'click .profile_inventory_modal': 'showItems',
  },
})
export class ProfileAccountSubView extends ZEPView {
  /** Number of allies in the player's clan. */
  private clanSize = 0;

  postInit(): void {
    this.framework.subscribe(this, 'app_user');
    this.stopListening(player());
    this.listenTo(player(), 'change', this.drawVitals);
  }

  handleEvent(...[event, data]: EventOn<'app_user'>): void {
    if (event === 'skill_point_updated') this.updateSkillPoints(data);
  }

  override render({ profile = {} }: OwnProfileAnswer): void {
    this.clanSize = numberIn(profile.cnt ?? player().get('gen_friend'));
    header().setTitle(this.getText('header.profile'));
    const vars = { bank: OrrinMobile.commaSplitNumber(player().get('bank') ?? 0) };
    $('#profile_sub_view_wrapper').html(this.markup('profile_account_template', 'profile', vars));
    this.setElement($('#profile_sub_view_wrapper'));
    this.drawVitals();
    this.updateSkillPoints();
    if (!isEmpty(profile.contracts)) contracts().render(profile.contracts);
    enterContext(this, 'inline', 'profile_account_sub_view');
  }

  /** Updates the number of skill points. The default is the number in the player's record. */
  updateSkillPoints(count: number | string = player().get('skl') ?? 0): void {
    const points = numberIn(count);
    this.$('#profile_skill_button_container').toggleClass('hide', points <= 0);
    this.$('#profile_skill_points_badge').text(points > 98 ? '99+' : points);
  }

  // --- taps

  raiseSkills(): void {
    header().applySkills();
  }

  goToArming(): void {
    profile().goToArming();
  }

  openHoard(): void {
    inlineCard().render('bank');
  }

  changeName(): void {
    openNameCard(this);
  }

  openWishlist(): void {
    gifts().render();
  }

  openAchievements(): void {
    achievements().openAchievementsPage();
  }

  chooseCharacter(): void {
    this.ask(
      'load_char_select/',
      (char_data) => {
        profileWindow().open(this.getText('profile.change_chars'));
        characterChoice().render({ char_data });
      },
      { expects: 'char_data' },
    );
  }

  closeModal(): void {
    profileWindow().close();
  }

  showItems({ currentTarget }: ViewEvent): void {
    const kind = currentTarget.dataset.type as InventoryKind;
    this.ask(INVENTORY_PATHS[kind], ({ data }) =>
      profileWindow().showItems(this.getText(`profile.inventory_${kind}`), data),
    );
  }

  private drawVitals(): void {
    const facts = VITALS.map(({ key, value }) => ({
      name: this.getText(`profile.${key}`),
      desc: this.getText(`profile.${key}_desc`),
      count: numberIn(player().get(value)).toLocaleString('en'),
    }));
    this.$('#profile_facts').html(
      this.markup('profile_vitals_template', 'profile', { facts, squad: this.clanSize.toLocaleString('en') }),
    );
  }
}
