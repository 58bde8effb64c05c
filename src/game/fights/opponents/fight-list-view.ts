import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import { OrrinMobile, player } from '../../application';
import { home, inlineCard, screen } from '../../application/navigation/screens';
import { BattleModel } from '../../models';
import { drawRows } from '../../shell';
import { askInBackground } from '../../views/requests';
import { flagIn, listOf } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { FightList, Opponent } from '../answers';
import { fightRandomOpponent } from '../attack';
import { canChooseStamina, chooseStamina, staminaOf } from '../stamina';

const LIST = '#battle_list';
/** Number of items that a player can arm. */
const ARMING_SLOTS = 4;

const drops = screen('fight_drop_view', 'FightDropView');

/** List of opponents, with a button for a random fight. */
@view<FightListView>({
  events: {
    'click #bb_random_fight': 'randomFight',
    'click #attack_boost_button': 'setStaminaBoost',
    'click #arming_modal_button': 'goToArming',
    'click #battle_drop_button': 'showBattleDrops',
    'click .hired_tip': 'popHiredTip',
    'click #bb_go_to_jobs': 'goToJobs',
    'click #bb_fight_bosses': 'fightBosses',
  },
})
export class FightListView extends ZEPView {
  private stamina = 1;

  postInit(): void {
    this.framework.subscribe(this, 'app');
  }

  handleEvent(...[event, data]: EventOn<'app'>): void {
    if (event === 'arming_changed') this.$('#armed_items_cnt').text(this.armedCountText(data.items_armed));
  }

  override render({ battle, armed_items, stamina_boost, from_fight, ...counts }: FightList): void {
    OrrinMobile.setAnalyticsScreen('battle_list');
    this.stamina = staminaOf(stamina_boost);
    const isInTutorial = player().isInFtue();
    const armed = this.armedCountText(Object.keys(armed_items ?? {}).length);
    const facts = !isInTutorial && { ...counts, choosing: canChooseStamina(), armed };
    $('#boss_collection').html(this.markup('fight_list_template', 'fight', { facts }));
    this.setElement($('#fight_list_content'));

    const opponents = listOf(battle);
    if (!opponents.length) {
      this.showEmpty();
      return;
    }
    const rows = opponents.map((opponent) => ({ model: new BattleModel<Opponent>(opponent), parent_view: this }));
    drawRows(this, LIST, 'BattleListItemView', rows);
    if (!isInTutorial) this.$el.append(this.markup('random_fight_template', 'fight'));
    if (this.stamina > 1 || (canChooseStamina() && flagIn(from_fight))) this.showBoost();
  }

  randomFight(tap: ViewEvent): void {
    fightRandomOpponent(this, tap, this.stamina, () => this.showEmpty());
  }

  getStaminaBoost(): number {
    return this.stamina;
  }

  setStaminaBoost(): void {
    chooseStamina(this.stamina, (stamina) => {
      this.stamina = stamina;
      this.showBoost();
    });
  }

  // --- links to other screens

  goToArming(): void {
    inlineCard().spawnArmingModal();
  }

  showBattleDrops(): void {
    drops().preRender();
  }

  popHiredTip(): void {
    inlineCard().render('hired_tip_modal');
  }

  goToJobs(): void {
    home().showQuests();
  }

  fightBosses(): void {
    home().showBosses();
  }

  private showEmpty(): void {
    this.$('#random_fight_button_container').remove();
    this.$(LIST).html(this.markup('fight_list_empty_template', 'fight'));
  }

  private async showBoost(): Promise<void> {
    const { stamina } = this;
    const answer = await askInBackground(`do_get_attk_boost/${stamina - 1}`, { dont_track: true });
    if (answer?.total_boost === undefined || stamina !== this.stamina) return;
    this.$('#pvp_list_attack_boost_span').text(`${answer.total_boost}%`);
  }

  private armedCountText(items: number): string {
    return `${items} ${this.getText('fight.of')} ${ARMING_SLOTS}`;
  }
}
