import $ from 'jquery';
import { enterContext, OrrinMobile } from '../../application';
import type { Context } from '../../application/navigation/contexts';
import { showRaids } from '../../application/navigation/router-shortcuts';
import { fights, inlineCard, screen } from '../../application/navigation/screens';
import { flagIn } from '../../views/server-values';
import { view } from '../../views/zep-view';
import type { RaidHeader } from '../answers';
import type { BossModel } from '../boss-model';
import { shareBattle } from '../overlays/sharing/share-battle';
import type { RaidShop } from '../raids/shop/answers';
import { isSameBattle, ownerPath } from '../record';
import { BossActions } from './boss-actions';

const activity = screen('boss_battle_activity_view', 'BossBattleActivityView');
const leaders = screen('boss_battle_leaderboard_view', 'BossBattleLeaderBoardView');

/** Contexts of this screen. The second one is for battles opened from the news. */
const OWN_CONTEXTS: Context[] = ['boss_battle_response_view', 'boss_battle_news_response_view'];

/** Screen of a battle against a boss. */
@view<BossBattleDetailsView>({
  events: {
    'click #bb_boss_back_to_list': 'backToList',
    'click #raid_bounty_header': 'showBounties',
    'click #raid_shop_header_token': 'openRaidShop',
    'click #bb_boss_activity': 'openActivity',
    'click #bb_boss_leader': 'openLeader',
    'click #bb_boss_share': 'openShare',
    'click #bb_boss_power_attack': 'openAttacks',
  },
})
export class BossBattleDetailsView extends BossActions {
  postInit({ model, raid_invite, ...extras }: { model?: BossModel; raid_invite?: string } & RaidHeader = {}): void {
    if (model) {
      const isSame = this.model && isSameBattle(this.model.attributes, model.attributes);
      this.raid_invite = raid_invite ?? (isSame ? this.raid_invite : false);
      this.stopListening(this.model, 'expired').listenTo(model, 'expired', this.refreshBattle);
      this.model = model;
    }
    const { raid_shop, raid_bounty, faction_raids } = extras;
    this.addExtras({ raid_shop, raid_bounty, faction_raids });
  }

  /** Draws the battle. The attack chooser opens last, because entering a context closes everything over the screen. */
  override render(context: Context = 'boss_battle_response_view'): void {
    this.draw();
    enterContext(this, 'fullscreen', context, {
      clean_up: true,
      revertable_targets: [
        'boss_battle_activity_view',
        'boss_battle_leader_view',
        'rewards_modal_view',
        'gamer_point_view',
      ],
    });
    this.openFirstDialog();
  }

  /** Removes only this view's own elements, since another screen may already have been drawn. */
  close(): void {
    this.closeChoosers();
    this.closeModal();
    this.$el.remove();
  }

  /** Closes the overlay and the profile over the battle. */
  closeModal(): void {
    $('#boss_battle_overlay, #boss_profile_container').remove();
  }

  // --- other screens

  backToList(): void {
    const own = OWN_CONTEXTS.find((context) => context === OrrinMobile.getCurrentContext());
    if (own) OrrinMobile.revertContext(own);
    else fights().showBossBattles();
  }

  openActivity(_tap?: unknown, tab?: string): void {
    activity().render(this.model, this, tab);
  }

  openLeader(): void {
    leaders().render(this.model.attributes);
  }

  openShare(): void {
    if (!flagIn(this.model.get('is_owner'))) {
      this.animateErrorResponse(this.getText('fight_response.not_owner_share'), false);
      return;
    }
    OrrinMobile.setAnalyticsScreen('boss_share_panel');
    shareBattle({ model: this.model, boss_view: this });
  }

  /** Opens the list of raids, where bounties are collected. */
  showBounties(): void {
    showRaids();
  }

  openRaidShop(): void {
    const open = (data: RaidShop) => inlineCard().render('render_raid_shop', { data });
    this.ask('load_bosses_new/raid', open, { expects: 'raid_shop' });
  }

  /** Shows the attacks. In raids the player can choose one, otherwise a card lists the power attacks. */
  openAttacks(): void {
    if (this.model.get('type') === 'raid') this.renderAttackChooser();
    else {
      const path = `do_get_boss_special_attacks/${ownerPath(this.model.attributes)}` as const;
      this.ask(path, (attacks) => inlineCard().render('power_attack', attacks));
    }
  }
}
