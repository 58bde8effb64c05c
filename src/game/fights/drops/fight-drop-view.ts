import $ from 'jquery';
import { load } from '../../application';
import { flagIn, listOf, numberIn } from '../../views/server-values';
import { view, ZEPView } from '../../views/zep-view';
import type { Drop, FightDrops } from './answers';

declare module '../../../framework/names' {
  interface ViewKeys {
    fight_drop_view: 'FightDropView';
  }
}

/** A range with this maximum has no upper limit, and is shown as "20+". */
const UNLIMITED_LEVEL = 999;

/** Window with the battle drops that fights can bring. */
@view<FightDropView>({
  events: { 'click .show-drops': 'showDrops', 'click .show-info': 'showInfo', 'click #view_all_drops': 'viewAll' },
})
export class FightDropView extends ZEPView {
  preRender(): void {
    load('get_fight_drops/', (answer) => this.render(answer));
  }

  override render(answer: FightDrops, isWhole = false): void {
    const modal = this.framework.getPersistentView('modal_view', 'ModalView');
    if (!modal) return;
    modal.render(this.getText('battle.battle_drops'));
    const tiers = listOf(answer.drops).map((tier) => ({
      ...tier,
      levels: numberIn(tier.max_level) < UNLIMITED_LEVEL ? `${tier.min_level}-${tier.max_level}` : `${tier.min_level}+`,
      rare: flagIn(tier.has_rare) && { icon: tier.rare_icon, drops: listOf(tier.rare).map(dropVarsOf) },
      common: { icon: tier.common_icon, drops: listOf(tier.common).map(dropVarsOf) },
    }));
    const vars = { ...answer, tiers, has_more: !isWhole };
    $('#new_modal_contents').html(this.markup('fight_drop_modal_template', 'battle', vars));
    this.setElement($('#fight_drop_container'));
    this.$('.current').prop('open', true);
    // The player's own range is the last one.
    const list = this.$('#fight_drop_wrapper');
    list.scrollTop(list[0]?.scrollHeight ?? 0);
  }

  showDrops(): void {
    this.showTab('drops');
  }

  showInfo(): void {
    this.showTab('info');
  }

  viewAll(): void {
    this.ask('get_fight_drops/1', (answer) => this.render(answer, true));
  }

  private showTab(tab: 'drops' | 'info'): void {
    for (const name of ['drops', 'info']) {
      this.$(`.show-${name}`).toggleClass('chosen', name === tab);
      this.$(`#${name}_view`).toggleClass('hide', name !== tab);
    }
  }
}

const dropVarsOf = (drop: Drop): object => ({ ...drop, isOwned: numberIn(drop.qty) > 0 });
