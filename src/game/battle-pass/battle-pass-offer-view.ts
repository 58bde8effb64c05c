import { battlePass } from '../application/navigation/screens';
import { view, ZEPView } from '../views/zep-view';
import type { BattlePassAnswer } from './answers';
import { seasonLook } from './tiers';

/** The way to the battle pass from the shop. */
@view<BattlePassOfferView>({ events: { 'click .battle-pass-purchase-image': 'showBattlePass' } })
export class BattlePassOfferView extends ZEPView {
  private pass!: BattlePassAnswer;

  postInit({ pass }: { pass: BattlePassAnswer }): void {
    this.pass = pass;
  }

  override render(): void {
    this.$el.html(this.markup('battle_pass_offers_template', 'battle_pass', seasonLook(this.pass)));
  }

  showBattlePass(): void {
    battlePass().showRewards();
  }
}
