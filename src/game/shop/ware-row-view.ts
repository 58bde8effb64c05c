import type Backbone from 'backbone';
import $ from 'jquery';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';

/** Base of the rows for items and land, where the player chooses a quantity. Draws itself again when its model changes. */
@view<WareRowView>({ tagName: 'li', events: { 'change select': 'chooseNumber' } })
export class WareRowView<M extends Backbone.Model = Backbone.Model> extends ZEPView<M> {
  quantity = 1;

  postInit({ model }: { model: M }): void {
    this.model = model as typeof this.model;
    this.listenTo(model, 'change', () => this.render());
  }

  chooseNumber({ currentTarget }: ViewEvent): void {
    this.quantity = Number($(currentTarget).val());
    this.render();
  }
}
