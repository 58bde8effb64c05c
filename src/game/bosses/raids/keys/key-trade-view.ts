import { inlineCard } from '../../../application/navigation/screens';
import { isRefused, refuse } from '../../../shell';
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

  async turnInKeys(tap: ViewEvent): Promise<void> {
    const answer = await this.buy(tap, 'turn_in_raid_keys/');
    if (!answer || isRefused(answer)) return;
    const { xp } = answer.raid ?? {};
    if (xp === undefined) {
      refuse(answer.msg);
      return;
    }
    this.remove();
    inlineCard().render('key_turn', { xp });
  }
}
