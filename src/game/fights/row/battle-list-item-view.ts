import type { TemplateId } from '../../../framework/names';
import { player } from '../../application';
import type { BountyOrSlapAnswer } from '../../cards/fights/answers';
import { openBountyCard } from '../../cards/fights/bounty';
import type { BattleModel } from '../../models';
import { faceOf, openPanel, showPlayer } from '../../shell';
import { askInBackground } from '../../views/requests';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { Bounty, Opponent } from '../answers';
import { attackForBounty, attackOn, attackOnUndead, fight } from '../attack';
import type { Rival } from '../rivals/answers';

type Row = Opponent & Partial<Omit<Rival & Bounty, keyof Opponent>>;

interface RowOptions {
  model: BattleModel<Row>;
  /** The list around this row. It knows how much stamina an attack spends. */
  parent_view?: { getStaminaBoost(): number };
}

/** Row of an opponent, a rival or a bounty. The record decides which. */
@view<BattleListItemView>({
  tagName: 'li',
  events: {
    'click .view-profile-action': 'viewProfile',
    'click .attack-user-action': 'attackPlayer',
    'click .attack-user-action-dead': 'attackPlayerDead',
    'click .attack-user-rival': 'attackRival',
    'click .battle-bounty-attack-action': 'hitlistAttackPlayer',
    'click .rival-bounty-action': 'bountyPlayer',
    'click .rival-counter-action': 'counterPlayer',
    'click .rival-punch-action': 'punchPlayer',
    'click #bb_hide_show_rival_details_arrow': 'hideShowRivalDetails',
  },
})
export class BattleListItemView extends ZEPView<BattleModel<Row>> {
  private list: RowOptions['parent_view'];

  postInit({ model, parent_view }: RowOptions): void {
    this.model = model;
    this.list = parent_view;
    this.listenTo(model, 'change', () => this.render());
  }

  override render(): void {
    const { attributes: row } = this.model;
    const src = flagIn(row.dead) ? this.getImage('undead') : row.psrc;
    const battle = flagIn(row.battle) || row.rival || row.hitlist;
    const vars = { ...row, battle, ...faceOf({ name: row.name, src }), is_linked: !player().isInFtue() };
    this.$el.html(this.markup(templateFor(row), 'fight_item', vars));
  }

  viewProfile(): void {
    showPlayer(this.target);
  }

  // --- attacks

  attackPlayer(tap: ViewEvent): void {
    const stamina = this.list?.getStaminaBoost();
    fight(this, tap, attackOn(this.target, stamina), { stamina_boost: stamina });
  }

  attackPlayerDead(tap: ViewEvent): void {
    fight(this, tap, attackOnUndead(this.target), { stamina_boost: this.list?.getStaminaBoost() });
  }

  attackRival(tap: ViewEvent): void {
    fight(this, tap, attackOn(this.target), { is_rival: true });
  }

  hitlistAttackPlayer(tap: ViewEvent): void {
    const attack = attackForBounty(this.target, this.model.get('hl_code'));
    fight(this, tap, attack, { is_hitlist: true }, () => this.model.set({ act: false }));
  }

  // --- other actions against rivals

  bountyPlayer(): void {
    openBountyCard(this, this.model.attributes);
  }

  counterPlayer(): void {
    const { blacklist_enabled, blacklisted } = this.model.attributes;
    openPanel(
      'profile_defense_panel_view',
      'ProfileDefensePanelView',
      (panel) => panel.render({ blacklist_enabled, blacklisted }),
      { options: { modal_view: this } },
    );
  }

  punchPlayer(tap: ViewEvent): void {
    const showResult = (answer: BountyOrSlapAnswer) =>
      openPanel('profile_response_panel_view', 'ProfileResponsePanelView', (panel) => panel.response('punch', answer), {
        options: { modal_view: this },
      });
    this.transact(tap, `do_punch_target/${this.target}`, {
      draw: showResult,
      refused: (msg = this.getText('panel.refused')) => showResult({ response: { txn: false, msg } }),
      refresh: 'nothing',
    });
  }

  /** Folds or unfolds the history at once. The server only remembers it. */
  hideShowRivalDetails(): void {
    const hide = !flagIn(this.model.get('hide'));
    this.model.set({ hide });
    askInBackground(`hide_show_rival/${hide ? 0 : 1}/${this.target}`);
  }

  private get target(): Opponent['u_id'] {
    return this.model.attributes.u_id;
  }
}

function templateFor({ rival, hitlist }: Row): TemplateId {
  if (rival) return 'rival_list_item_template';
  return hitlist ? 'hitlist_list_item_template' : 'battle_list_item_template';
}
