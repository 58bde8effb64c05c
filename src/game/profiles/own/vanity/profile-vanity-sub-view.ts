import $ from 'jquery';
import { enterContext, player } from '../../../application';
import { header, profile } from '../../../application/navigation/screens';
import { openPanel } from '../../../shell';
import { flagIn, listOf, numberIn } from '../../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import type { EquipAnswer, VanityAnswer, VanityGroup, VanityItem } from '../../answers';

const GROUPS = ['avatars', 'badges', 'borders', 'overlays'] as const;
/** The server's number for badges. */
const BADGE_TYPE = 3;

type VanityItems = Partial<Record<VanityGroup, VanityItem[]>>;

/** The tab where the player chooses avatars, badges, borders and overlays. */
@view<ProfileVanitySubView>({
  events: {
    'click .bb_equip_vanity': 'equipVanityItem',
    'click .bb_unequip_vanity': 'unequipVanityItem',
    'click .bb_empty_row': 'renderVanityInfoSlideUp',
  },
})
export class ProfileVanitySubView extends ZEPView {
  private battle_pass_enabled = false;
  /** The player's items, by kind. Kinds that the game doesn't offer are missing. */
  private items: VanityItems = {};

  override render(answer: VanityAnswer): void {
    this.battle_pass_enabled = flagIn(answer.battle_pass_enabled) ?? this.battle_pass_enabled;
    this.items = itemsIn(answer);
    header().setTitle(this.getText('header.profile_customization'));
    const kinds = GROUPS.filter((group) => this.items[group]).map((group) => ({
      group,
      title: this.getText(`profile_vanity.${group}`),
    }));
    $('#profile_sub_view_wrapper').html(this.markup('profile_vanity_template', [], { kinds }));
    this.setElement($('#profile_sub_view_wrapper'));
    this.drawRows();
    enterContext(this, 'inline', 'profile_vanity_sub_view');
  }

  equipVanityItem(tap: ViewEvent): Promise<void> {
    return this.changeItem(tap, `equip_vanity_item/${tap.currentTarget.dataset.id}`);
  }

  unequipVanityItem(tap: ViewEvent): Promise<void> {
    return this.changeItem(tap, `unequip_vanity_item/${tap.currentTarget.dataset.id}`);
  }

  renderVanityInfoSlideUp({ currentTarget }: ViewEvent): void {
    const group = currentTarget.dataset.type as VanityGroup;
    openPanel('vanity_info_panel_view', 'VanityInfoPanelView', (panel) =>
      panel.render(group, this.battle_pass_enabled),
    );
  }

  private async changeItem(tap: ViewEvent, path: `${'equip' | 'unequip'}_vanity_item/${string}`): Promise<void> {
    const answer = await this.transact(tap, path, {
      expects: (result: EquipAnswer) => flagIn(result.txn) && result,
      draw: ({ updated_items }) => this.applyUpdates(updated_items),
      refresh: () =>
        void this.refreshFrom('load_profile_view/vanity', (fresh) => {
          this.showItems(itemsIn(fresh));
          header().render();
        }),
    });
    // The header shows the player's picture, even if they have opened another screen by now.
    if (answer) header().render();
  }

  /** Updates the items that the answer contains, and keeps the others. */
  private applyUpdates(updated?: VanityItem[]): void {
    // Ids are only unique within a kind.
    const keyOf = ({ type, id }: VanityItem) => `${type}_${id}`;
    const now = (item: VanityItem) => ({ ...item, ...listOf(updated).find((each) => keyOf(each) === keyOf(item)) });
    this.showItems(Object.fromEntries(Object.entries(this.items).map(([group, items]) => [group, items.map(now)])));
  }

  private showItems(wardrobe: VanityItems): void {
    this.items = wardrobe;
    this.drawRows();
    profile().renderCharacterAvatarVanity();
  }

  private drawRows(): void {
    for (const [group, items = []] of Object.entries(this.items) as [VanityGroup, VanityItem[]][]) {
      const rows = items.map((item) => this.rowVars(item));
      const empty = rows.length === 0 && this.getText(`profile_vanity_info_${group}.empty_desc`);
      const markup = this.markup('profile_vanity_rows_template', 'profile_vanity', { group, rows, empty });
      this.$(`#bb_profile_${group}_content`).html(markup);
    }
  }

  /** Returns the variables of an item's row. Its preview shows the player's avatar too, except for badges. */
  private rowVars(item: VanityItem): object {
    const { psrc, src, vanity_data } = player().attributes;
    const avatars = listOf(vanity_data?.avatar);
    return {
      ...item,
      is_new: flagIn(item.is_new),
      equipped: flagIn(item.equipped),
      behind: flagIn(item.show_char_image) && (psrc ?? src),
      avatar: numberIn(item.type) !== BADGE_TYPE && avatars.length === 1 && avatars[0]?.asset,
    };
  }
}

const itemsIn = (answer: VanityAnswer): VanityItems =>
  Object.fromEntries(GROUPS.flatMap((group) => (answer[group] ? [[group, listOf(answer[group])]] : [])));
