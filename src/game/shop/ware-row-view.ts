import type Backbone from 'backbone';
import $ from 'jquery';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';

/** A row for something that is bought in numbers of the player's choice. It shows each change of its record. */
@view<WareRowView>({ tagName: 'li', events: { 'change select': 'chooseNumber' } })
export class WareRowView<M extends Backbone.Model = Backbone.Model> extends ZEPView<M> {
  /** How many are bought or sold at once. */
  number = 1;

  postInit({ model }: { model: M }): void {
    this.model = model as typeof this.model;
    this.listenTo(model, 'change', () => this.render());
  }

  chooseNumber({ currentTarget }: ViewEvent): void {
    this.number = Number($(currentTarget).val());
    this.render();
  }
}
