import $ from 'jquery';
import type { TextKey } from '../../framework/names';
import { enterContext, load, OrrinMobile, player } from '../application';
import type { Context } from '../application/navigation/contexts';
import { loadLastBosses } from '../application/navigation/router-requests';
import { bossList, header, screen } from '../application/navigation/screens';
import type { BossListAnswer, BossLoadAnswer } from '../bosses/answers';
import { showLinkRewards } from '../cards/rewards/link-rewards';
import { ReturnPosition } from '../shell';
import { showRefusal } from '../views/notices';
import { refusalIn } from '../views/refusals';
import { view, ZEPView } from '../views/zep-view';
import type { FightList, Hitlist } from './answers';
import type { RivalsAnswer } from './rivals/answers';

const opponents = screen('fight_list_view', 'FightListView');
const rivals = screen('rivals_list_view', 'RivalsListView');
const bounties = screen('hitlist_view', 'HitlistView');

/** Opens the lists of opponents, bounties, rivals and bosses. Each list is a view of its own. */
@view<BattleView>({ events: { click: 'keepPlace' } })
export class BattleView extends ZEPView {
  private readonly place = new ReturnPosition('#fight_response_content, #boss_battle_details');

  /** Opens the list of opponents. `data` keeps the stamina that was chosen for the last attack. */
  showFight(data?: { stamina_boost: number }): void {
    load('load_battle_list/', (answer) => this.loadFight(answer), { data });
  }

  showHitlist(): void {
    load('load_hitlist/', (answer) => this.loadHitlist(answer));
  }

  showRivals(): void {
    load('load_rivals/top_rivals', (answer) => this.loadRivals(answer));
  }

  showBossBattles(): void {
    load(loadLastBosses(), (answer) => this.loadBosses(answer));
  }

  loadFight(answer: FightList): void {
    this.open('header.battle', 'fight_list_view', () => opponents().render(answer));
    OrrinMobile.playSoundEffect('view_battle_list');
    const first = $('#battle_list .row').first();
    if (first.length) player().ftue_router?.highlightNextStep(first);
  }

  loadHitlist(answer: Hitlist): void {
    this.open('header.hitlist', 'fight_hitlist_list_view', () => bounties().render(answer));
    OrrinMobile.playSoundEffect('view_battle_list');
  }

  loadRivals(answer: RivalsAnswer): void {
    this.open('header.rivals', 'fight_rival_list_view', () => rivals().render(answer));
    OrrinMobile.playSoundEffect('view_battle_list');
  }

  loadBosses(answer: BossListAnswer): void {
    this.open('header.bosses', 'boss_list_view', () => bossList().render(answer));
    // An open card belongs to the same answer. Don't replace it before the player has read it.
    if ($('#inline_card_container').length) return;
    if (!showLinkRewards(answer)) bossList().openPendingCards(answer);
  }

  loadBossBattle(answer: BossLoadAnswer, context?: Context): void {
    const { framework } = this;
    const refusal = refusalIn(answer);
    if (refusal) {
      showRefusal(refusal.msg);
      return;
    }
    const model = framework.newObject('BossModel');
    if (!model || !answer.boss) return;
    model.set(answer.boss);
    model.init(framework);
    const options = { ...answer.response, model, raid_invite: answer.raid_invite };
    const battle = framework.getPersistentView('boss_battle_details_view', 'BossBattleDetailsView', options);
    if (battle) battle.render(context);
  }

  keepPlace(): void {
    this.place.save(OrrinMobile.getCurrentContext());
  }

  private open(title: TextKey, context: Context, drawList: () => void): void {
    const goBack = this.place.prepareRestore(context);
    this.drawFrame(title);
    drawList();
    enterContext(this, 'inline', context);
    goBack();
  }

  private drawFrame(title: TextKey): void {
    header().setTitle(this.getText(title));
    $('#game_content').html(this.markup('battle_template', []));
    this.setElement($('#battle_content'));
    $('#page_wrapper').scrollTop(0);
  }
}
