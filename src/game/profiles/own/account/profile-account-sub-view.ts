import $ from 'jquery';
import type { EventOn } from '../../../../framework/events';
import { enterContext, OrrinMobile, player } from '../../../application';
import { achievements, gifts, header, inlineCard, profile, screen } from '../../../application/navigation/screens';
import { isEmpty, numberIn } from '../../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import type { OwnProfileAnswer } from '../../answers';
import { askForName } from './new-name';

const contracts = screen('profile_contracts_view', 'ProfileContractsView');
const characterChoice = screen('legacy_char_select_view', 'LegacyCharSelectView');
const itemWindow = screen('profile_window_view', 'ProfileWindowView');

/** What skill points raise. The header shows how much of it there is just now. */
const VITALS = [
  { key: 'energy', value: 'en_max' },
  { key: 'stamina', value: 'st_max' },
  { key: 'health', value: 'hp_max' },
  { key: 'attack', value: 'att' },
  { key: 'defense', value: 'def' },
] as const;

const KINDS = {
  weapon: 'load_arming_data/weapon',
  soldier: 'load_arming_data/soldier',
  land: 'load_user_land/',
} as const;
type Kind = keyof typeof KINDS;

/** The first tab of the profile: what the player is made of, and the ways to change it. */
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
  /** How many are in the player's clan. */
  private clan = 0;

  postInit(): void {
    this.framework.subscribe(this, 'app_user');
    this.stopListening(player());
    this.listenTo(player(), 'change', this.drawVitals);
  }

  handleEvent(...[event, data]: EventOn<'app_user'>): void {
    if (event === 'skill_point_updated') this.updateSkillPoints(data);
  }

  override render({ profile = {} }: OwnProfileAnswer): void {
    this.clan = numberIn(profile.cnt ?? player().get('gen_friend'));
    header().setTitle(this.getText('header.profile'));
    const vars = { bank: OrrinMobile.commaSplitNumber(player().get('bank') ?? 0) };
    $('#profile_sub_view_wrapper').html(this.markup('profile_account_template', 'profile', vars));
    this.setElement($('#profile_sub_view_wrapper'));
    this.drawVitals();
    this.updateSkillPoints();
    if (!isEmpty(profile.contracts)) contracts().render(profile.contracts);
    enterContext(this, 'inline', 'profile_account_sub_view');
  }

  /** Without a count, those of the player's record. */
  updateSkillPoints(count: number | string = player().get('skl') ?? 0): void {
    const points = numberIn(count);
    this.$('#profile_skill_button_container').toggleClass('hide', points <= 0);
    this.$('#profile_skill_points_badge').text(points > 98 ? '99+' : points);
  }

  // --- ways on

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
    askForName(this);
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
        itemWindow().open(this.getText('profile.change_chars'));
        characterChoice().render({ char_data });
      },
      { expects: 'char_data' },
    );
  }

  closeModal(): void {
    itemWindow().close();
  }

  showItems({ currentTarget }: ViewEvent): void {
    const kind = currentTarget.dataset.type as Kind;
    this.ask(KINDS[kind], ({ data }) => itemWindow().showItems(this.getText(`profile.inventory_${kind}`), data));
  }

  private drawVitals(): void {
    const facts = VITALS.map(({ key, value }) => ({
      name: this.getText(`profile.${key}`),
      desc: this.getText(`profile.${key}_desc`),
      count: numberIn(player().get(value)).toLocaleString('en'),
    }));
    this.$('#profile_facts').html(
      this.markup('profile_vitals_template', 'profile', { facts, squad: this.clan.toLocaleString('en') }),
    );
  }
}
