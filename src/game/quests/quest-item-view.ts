import { inlineCard } from '../application/navigation/screens';
import type { QuestModel } from '../models';
import { flagIn, listOf, numberIn } from '../views/server-values';
import { view, ZEPView } from '../views/zep-view';
import type { Quest } from './answers';
import { questTerms } from './quest-terms';

/** Row of a quest in the list. */
@view<QuestItemView>({
  tagName: 'li',
  className: 'quest-li',
  events: { 'click .quest-action': 'doQuest', 'click .quest-buy-items': 'buyItems' },
})
export class QuestItemView extends ZEPView<QuestModel<Quest>> {
  postInit({ model }: { model: QuestModel<Quest> }): void {
    this.model = model;
    // The result screen updates the same model.
    this.listenTo(model, 'change', () => this.render());
  }

  override render(): void {
    const { attributes: quest } = this.model;
    const stars = numberIn(quest.ach?.current_completes);
    const vars = {
      ...quest,
      terms: questTerms(this, quest),
      has_items: !listOf(quest.inv_in).some(({ is_short }) => flagIn(is_short)),
      stars_0: stars === 0,
      stars_1: stars === 1,
    };
    this.$el.html(this.markup('quest_item_template', 'quest_item', vars));
  }

  /** Opens the result screen, which does the quest. Also called by the card for missing items after a purchase. */
  doQuest(): void {
    const result = this.framework.getPersistentView('quest_response_view', 'QuestResponseView');
    // The player may have left the list during the purchase.
    if (!result || this.cleaned) return;
    const list = this.framework.fetchView('quest_view');
    if (list) list.keepPlace();
    result.render(this.model);
  }

  buyItems(): void {
    const { id: q_id, inv_in } = this.model.attributes;
    inlineCard().render('missing_quest_items', { q_id, items: listOf(inv_in), quest_item_view: this });
  }
}
