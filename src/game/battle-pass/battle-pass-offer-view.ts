import { battlePass } from '../application/navigation/screens';
import { view, ZEPView } from '../views/zep-view';
import type { BattlePassAnswer } from './answers';
import { seasonVars } from './tiers';

/** Banner in the shop that opens the battle pass. */
@view<BattlePassOfferView>({ events: { 'click .battle-pass-purchase-image': 'showBattlePass' } })
export class BattlePassOfferView extends ZEPView {
  private pass!: BattlePassAnswer;

  postInit({ pass }: { pass: BattlePassAnswer }): void {
    this.pass = pass;
  }

  override render(): void {
    this.$el.html(this.markup('battle_pass_offers_template', 'battle_pass', seasonVars(this.pass)));
  }

  showBattlePass(): void {
    battlePass().showRewards();
  }
}
