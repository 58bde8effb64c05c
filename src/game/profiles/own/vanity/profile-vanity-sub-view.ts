import $ from 'jquery';
import { enterContext, player } from '../../../application';
import { header, profile } from '../../../application/navigation/screens';
import { openPanel } from '../../../shell';
import { flagIn, listOf, numberIn } from '../../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import type { EquipAnswer, VanityAnswer, VanityGroup, VanityItem } from '../../answers';

const GROUPS = ['avatars', 'badges', 'borders', 'overlays'] as const;
/** As the server numbers it. */
const BADGE = 3;

type Wardrobe = Partial<Record<VanityGroup, VanityItem[]>>;

/** Where the player dresses their picture. */
@view<ProfileVanitySubView>({
  events: {
    'click .bb_equip_vanity': 'equipVanityItem',
    'click .bb_unequip_vanity': 'unequipVanityItem',
    'click .bb_empty_row': 'renderVanityInfoSlideUp',
  },
})
export class ProfileVanitySubView extends ZEPView {
  private battle_pass_enabled = false;
  /** What the player owns, of the kinds that are offered. */
  private wardrobe: Wardrobe = {};

  override render(answer: VanityAnswer): void {
    this.battle_pass_enabled = flagIn(answer.battle_pass_enabled) ?? this.battle_pass_enabled;
    this.wardrobe = wardrobeIn(answer);
    header().setTitle(this.getText('header.profile_customization'));
    const kinds = GROUPS.filter((group) => this.wardrobe[group]).map((group) => ({
      group,
      title: this.getText(`profile_vanity.${group}`),
    }));
    $('#profile_sub_view_wrapper').html(this.markup('profile_vanity_template', [], { kinds }));
    this.setElement($('#profile_sub_view_wrapper'));
    this.drawRows();
    enterContext(this, 'inline', 'profile_vanity_sub_view');
  }

  equipVanityItem(tap: ViewEvent): Promise<void> {
    return this.dress(tap, `equip_vanity_item/${tap.currentTarget.dataset.id}`);
  }

  unequipVanityItem(tap: ViewEvent): Promise<void> {
    return this.dress(tap, `unequip_vanity_item/${tap.currentTarget.dataset.id}`);
  }

  renderVanityInfoSlideUp({ currentTarget }: ViewEvent): void {
    const group = currentTarget.dataset.type as VanityGroup;
    openPanel('vanity_info_panel_view', 'VanityInfoPanelView', (panel) =>
      panel.render(group, this.battle_pass_enabled),
    );
  }

  private async dress(tap: ViewEvent, path: `${'equip' | 'unequip'}_vanity_item/${string}`): Promise<void> {
    const answer = await this.transact(tap, path, {
      expects: (result: EquipAnswer) => flagIn(result.txn) && result,
      draw: ({ updated_items }) => this.change(updated_items),
      refresh: () =>
        void this.refreshFrom('load_profile_view/vanity', (fresh) => {
          this.show(wardrobeIn(fresh));
          header().render();
        }),
    });
    // What the player wears shows there wherever they are by now.
    if (answer) header().render();
  }

  /** The answer names only what has changed. */
  private change(updated?: VanityItem[]): void {
    // Each kind has numbers of its own.
    const keyOf = ({ type, id }: VanityItem) => `${type}_${id}`;
    const now = (item: VanityItem) => ({ ...item, ...listOf(updated).find((each) => keyOf(each) === keyOf(item)) });
    this.show(Object.fromEntries(Object.entries(this.wardrobe).map(([group, items]) => [group, items.map(now)])));
  }

  private show(wardrobe: Wardrobe): void {
    this.wardrobe = wardrobe;
    this.drawRows();
    profile().renderCharacterAvatarVanity();
  }

  private drawRows(): void {
    for (const [group, items = []] of Object.entries(this.wardrobe) as [VanityGroup, VanityItem[]][]) {
      const rows = items.map((item) => this.row(item));
      const empty = rows.length === 0 && this.getText(`profile_vanity_info_${group}.empty_desc`);
      const markup = this.markup('profile_vanity_rows_template', 'profile_vanity', { group, rows, empty });
      this.$(`#bb_profile_${group}_content`).html(markup);
    }
  }

  /** Everything is shown on the player as they look now, but for badges, which are too small for it. */
  private row(item: VanityItem): object {
    const { psrc, src, vanity_data } = player().attributes;
    const avatars = listOf(vanity_data?.avatar);
    return {
      ...item,
      is_new: flagIn(item.is_new),
      equipped: flagIn(item.equipped),
      behind: flagIn(item.show_char_image) && (psrc ?? src),
      avatar: numberIn(item.type) !== BADGE && avatars.length === 1 && avatars[0]?.asset,
    };
  }
}

const wardrobeIn = (answer: VanityAnswer): Wardrobe =>
  Object.fromEntries(GROUPS.flatMap((group) => (answer[group] ? [[group, listOf(answer[group])]] : [])));
