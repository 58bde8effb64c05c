import { bossList, inlineCard } from '../../../application/navigation/screens';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import type { LeftKeys } from './answers';

/** Takes the raid keys that are worth nothing any more. */
@view<KeyTradeView>({ events: { 'click .bb-turn-in-raid-keys': 'turnInKeys' } })
export class KeyTradeView extends ZEPView {
  private keys!: LeftKeys;

  postInit({ keys }: { keys: LeftKeys }): void {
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
