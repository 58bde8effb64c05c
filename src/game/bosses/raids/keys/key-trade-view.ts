import { bossList, inlineCard } from '../../../application/navigation/screens';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import type { LeftoverKeys } from './answers';

/** Panel that trades leftover raid keys for experience. */
@view<KeyTradeView>({ events: { 'click .bb-turn-in-raid-keys': 'turnInKeys' } })
export class KeyTradeView extends ZEPView {
  private keys!: LeftoverKeys;

  postInit({ keys }: { keys: LeftoverKeys }): void {
    this.keys = keys;
  }

  override render(): void {
    this.$el.html(this.markup('raid_key_trade_template', 'raid', { ...this.keys, isOne: Number(this.keys.num) === 1 }));
  }

  turnInKeys(tap: ViewEvent): void {
    this.transact(tap, 'turn_in_raid_keys/', {
      expects: ({ raid }) => raid?.xp,
      draw: (xp) => {
        this.remove();
        inlineCard().render('key_turn', { xp });
      },
      refresh: () => bossList().refresh(),
    });
  }
}
