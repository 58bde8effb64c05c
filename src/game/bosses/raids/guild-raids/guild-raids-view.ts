import { player } from '../../../application';
import { bossList, factionList, inlineCard } from '../../../application/navigation/screens';
import { addRows } from '../../../shell';
import { flagIn, listOf, numberIn, percentOf } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { RaidPassData } from '../../answers';
import type { BossBattleData } from '../../record';
import { RaidEventView } from '../raid-event-view';
import type { FactionRaids } from './answers';
import { placementOf } from './placement';
import { previewOf } from './ranks';

const FOLDED_FLAG = 'faction_raid_hide_extended_leaderboard_preview';

interface GuildRaids {
  raids: FactionRaids;
  /** Bosses that only members of the guild can fight. */
  bosses: BossBattleData[];
  raid_pass?: RaidPassData;
}

/** Panel with the guild's own raids and a preview of the leaderboard. */
@view<GuildRaidsView>({
  events: {
    'click #bb_faction_raid_leaderboard_preview_container': 'showFullLeaderboard',
    'click #bb_faction_raid_leaderboard_preview_arrow': 'fold',
    'click #bb_faction_raid_reward_info_modal_button': 'showRewardInfo',
    'click #bb_faction_raid_view_collected_rewards': 'showCollectedRewards',
    'click #faction_raid_bank_info_button': 'showCoins',
    'click #bb_join_faction': 'gotoFactionView',
  },
})
export class GuildRaidsView extends RaidEventView {
  private guild!: GuildRaids;

  postInit(guild: GuildRaids): void {
    this.guild = guild;
  }

  override render(): void {
    const { raids, bosses, raid_pass } = this.guild;
    const { faction_raid_progress: progress, leaderboard_preview_data, locked_data, user_data } = raids;
    const own = player().get('in_faction') === true ? player().get('faction_id') : undefined;
    const rate = percentOf(progress?.actions, progress?.summon_actions_threshold);
    const vars = {
      preview: leaderboard_preview_data ? previewOf(listOf(leaderboard_preview_data), own) : { ranks: [] },
      disclaimer: raids.leaderboard_update_disclaimer_lang,
      has_collected: user_data?.has_collected,
      progress: progress && { ...progress, rate },
      locked_data,
    };
    this.drawEvent({
      title: this.getText('guild_raids.guild_raid'),
      status: [{ text: flagIn(locked_data?.no_faction) ? this.getText('guild_raids.join') : progress && `${rate}%` }],
      needsAttention: bosses.length,
      contents_html: this.markup('guild_raids_template', 'guild_raids', vars),
    });
    const byHealth = [...bosses].sort((one, other) => numberIn(other.health?.hp) - numberIn(one.health?.hp));
    const rows = byHealth.map((boss) => ({ boss, raid_pass }));
    addRows(this, this.$('#faction_raid_container'), 'BossBattleListView', rows);
    this.showFolded();
  }

  /** Opens the card for the guild's reward if it can be collected. Returns whether it has opened. */
  openRewardCard(): boolean {
    const { raids } = this.guild;
    if (!flagIn(raids.user_data?.can_collect)) return false;
    inlineCard().render('render_faction_raid_collect_reward_modal', placementOf(raids), true);
    return true;
  }

  showFullLeaderboard(): void {
    bossList().showFactionRaidFullLeaderboard();
  }

  /** Folds the preview. The tap must not open the leaderboard too, which a tap anywhere else on the preview does. */
  fold(tap: ViewEvent): void {
    tap.stopPropagation();
    this.framework.setFlag(FOLDED_FLAG, !this.framework.isFlagSet(FOLDED_FLAG));
    this.showFolded();
  }

  showRewardInfo(tap: ViewEvent): void {
    tap.stopPropagation();
    this.ask('get_faction_raids_reward_info_modal', (brackets) =>
      inlineCard().render('render_faction_raid_leaderboard_reward_info', brackets),
    );
  }

  showCollectedRewards(tap: ViewEvent): void {
    tap.stopPropagation();
    inlineCard().render('render_faction_raid_collected_reward_modal', placementOf(this.guild.raids), true);
  }

  showCoins(): void {
    const { bank = 0 } = this.guild.raids.faction_raid_progress ?? {};
    inlineCard().render('render_faction_raid_summon_bank_info', { bank_count: bank });
  }

  gotoFactionView(): void {
    factionList().showFactionList();
  }

  private showFolded(): void {
    this.$('#bb_faction_raid_leaderboard_preview_container').toggleClass(
      'folded',
      this.framework.isFlagSet(FOLDED_FLAG),
    );
  }
}
