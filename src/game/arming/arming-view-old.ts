/*
 * Reuses the loadout view inside a persistent modal by replacing the two steps that tie it to a
 * place: where it is drawn and where its title goes.
 */
import { load } from '../application';
import { quests } from '../application/navigation/screens';
import { ArmingView } from './arming-view';
import { isEmpty } from './loadout';

/** The loadout in a modal over another screen. When it closes, an event tells that screen how many items are equipped. */
export class ArmingViewOld extends ArmingView {
  protected override open(): void {
    const { framework } = this;
    const modal = framework.getPersistentView('modal_view', 'ModalView');
    if (!modal) return;
    modal.render(this.getText('arming.loadout'));
    modal.attachOnCloseCallback(framework.newCallback({ fn: this.afterClosing, scope: this, args: [] }));
    this.drawIn('#new_modal_contents');
  }

  protected override setTitle(title: string): void {
    this.$el.closest('#modal_container').find('h2').text(title);
  }

  private afterClosing(): void {
    const { framework, slots } = this;
    // Counts all slots, not just those of the open tab: three weapons and a locked slot with id
    // "0" give 3.
    framework.notify('arming_changed', 'app', { items_armed: slots.filter((slot) => !isEmpty(slot)).length });
    if (!framework.isFlagSet('arm_modal_quest')) return;
    // Deleted before the request, so that closing the modal again doesn't load the quest twice.
    framework.deleteItem('arm_modal_quest');
    load('load_quest/', (answer) => quests().load(answer));
  }
}
