import type { EventOn } from '../../../framework/events';
import { OrrinMobile } from '../../application';
import { now, secondsFromNow } from '../../application/formatting/clock';
import { formatFull } from '../../application/formatting/number-formats';
import { showRaids } from '../../application/navigation/router-shortcuts';
import { faction, factionWars, inlineCard } from '../../application/navigation/screens';
import { showLinkRewards } from '../../cards/rewards/link-rewards';
import { faceOf, shareLink, showCountdown, showToast } from '../../shell';
import { flagIn, isEmpty, isSameId, listOf, type Numeric, numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { GuildAnswer } from '../answers';
import { type Guild, guildFaceOf } from '../guild';
import { FactionRouter } from '../list/faction-router';
import { activity, members, settings } from '../screens';
import type { GuildQuests, GuildWar } from './answers';
import { JoiningPage, type Membership } from './joining-page';
import { questRows } from './quests';
import { warButtons, warCountdownEnd } from './war';

const TABS = ['faction_info', 'faction_war_status', 'faction_awards'] as const;
type Tab = (typeof TABS)[number];

/** A guild's profile, with tabs for its details, its war and its quests. */
@view<FactionProfileView>({
  events: {
    'click #faction_info_button': 'toggleInfo',
    'click #faction_war_status_button': 'toggleWarStatus',
    'click #faction_awards_button': 'toggleAwards',
    'click .bb_faction_settings': 'showSettings',
    'click .bb_faction_activity': 'showActivity',
    'click .bb_faction_members': 'viewMembers',
    'click #faction_share_link': 'shareFactionLink',
    'click #faction_raid_banner': 'goToFactionRaid',
    'click .bb_go_to_faction_war': 'goToFactionWar',
    'click #bb_faction_join_war': 'joinFactionWar',
    'click .fq-view-reward': 'factionQuestViewRewards',
  },
})
export class FactionProfileView extends JoiningPage {
  private quests: GuildQuests = {};
  private war: GuildWar = {};
  /** The open tab. The back button reopens the profile on it. */
  private chosen: { tab: Tab } = { tab: 'faction_info' };
  private isOutdated = false;

  postInit(): void {
    this.framework.subscribe(this, 'app');
  }

  handleEvent(...[event]: EventOn<'app'>): void {
    if (event === 'context_changed' && this.isOutdated) this.refresh();
  }

  override render(guild: Guild, answer: GuildAnswer): void {
    this.isOutdated = false;
    const { faction_quest, war_data, faction_raids } = answer;
    const { event_info } = (this.quests = faction_quest ?? {});
    this.war = war_data ?? {};
    const chosen: { tab: Tab } = { tab: 'faction_info' };
    this.chosen = chosen;
    const vars = {
      ...answer,
      ...guild,
      ...guildFaceOf(guild),
      land: this.getImage('guild_land'),
      raids: !isEmpty(faction_raids) && faction_raids,
      alerts: numberIn(answer.faction_alerts) > 0 && answer.faction_alerts,
      tabs: this.tabVars(answer),
      ...this.pointsVars(answer),
      head: { name: answer.leader, ...faceOf({ name: answer.leader, src: answer.leader_src }) },
      recruits: this.yesOrNo(guild.is_recruiting),
      skirmish: this.yesOrNo(flagIn(answer.is_civil_war)),
      awards: listOf(answer.awards),
      is_active: flagIn(this.war.is_active),
      has_quests: !isEmpty(faction_quest),
      ...event_info,
      has_time: !isEmpty(event_info?.time_left),
      quests: questRows(this.quests),
    };
    this.open(guild, guild.name, this.markup('faction_template', 'faction', vars));
    this.showMembership(membershipOf(guild, answer));
    this.drawWarButtons();
    this.startCountdowns();
    this.enter('faction_view', () => faction().loadFaction(guild.f_id, () => this.selectTab(chosen.tab)));
    if (flagIn(event_info?.event_active)) this.toggleAwards();
  }

  // --- tabs

  toggleInfo(): void {
    this.selectTab('faction_info');
  }

  toggleWarStatus(): void {
    this.selectTab('faction_war_status');
  }

  toggleAwards(): void {
    this.selectTab('faction_awards');
  }

  // --- other pages

  showSettings(): void {
    settings().render(this.guild);
  }

  showActivity(): void {
    activity().render(this.guild);
  }

  viewMembers(): void {
    members().render(this.guild);
  }

  goToFactionRaid(): void {
    showRaids();
  }

  shareFactionLink(): void {
    const { f_id, name } = this.guild;
    shareLink('faction', `factions/profile/${f_id}/`, { name });
  }

  factionQuestViewRewards({ currentTarget }: ViewEvent): void {
    const quest = listOf(this.quests.quests).find(({ id }) => isSameId(id, currentTarget.dataset.id));
    const rewards = listOf(quest?.rewards);
    if (rewards.length) inlineCard().render('faction_quest_reward_view', { rewards, desc: quest?.desc });
  }

  // --- the war

  goToFactionWar(): void {
    new FactionRouter().renderFactionWars();
  }

  joinFactionWar(tap: ViewEvent): void {
    factionWars().lobby.joinWar(tap, { renderMsg: (msg) => showToast('failure', msg), refresh: () => this.refresh() });
  }

  /** Shows that the player's guild has joined the war, which may have happened on another screen. */
  updateFactionWarButton(): void {
    if (!this.guild?.is_member) return;
    this.war = { ...this.war, enrolled: true };
    this.drawWarButtons();
  }

  private drawWarButtons(): void {
    const { war } = this;
    const { go, ...buttons } = warButtons(war, this.guild.is_member);
    const vars = { ...buttons, go: this.getText(`faction.${go}`), enrolled: war.enrolled };
    this.$('#faction_war_text_status').html(this.markup('faction_war_text_template', 'faction', vars));
    this.$('#faction_war_button_container').html(this.markup('faction_war_buttons_template', 'faction', vars));
  }

  private startCountdowns(): void {
    const { time_left } = this.quests.event_info ?? {};
    const refresh = this.refresh;
    if (!isEmpty(time_left)) showCountdown(this, '#faction_quest_timer', secondsFromNow(time_left), { refresh });
    const moment = warCountdownEnd(this.war, now());
    if (moment) showCountdown(this, '#faction_proile_war_timer', moment, { refresh });
  }

  /**
   * Reloads the guild and keeps the tab. While a chat or a card covers the profile, this waits until it is closed:
   * drawing the profile would close it.
   */
  protected refresh(): void {
    this.isOutdated = this.el.isConnected && !OrrinMobile.isCurrentContext('faction_view');
    if (!this.el.isConnected || this.isOutdated) return;
    const { tab } = this.chosen;
    const draw = (_id: Numeric, guild: GuildAnswer) => {
      this.isOutdated = !OrrinMobile.isCurrentContext('faction_view');
      if (this.isOutdated) return;
      faction().render(guild);
      this.selectTab(tab);
    };
    this.refreshFrom(`load_faction/${this.guild.f_id}`, draw, 'f_id');
  }

  /** Returns "Yes" or "No", or nothing if the server hasn't sent the flag. */
  private yesOrNo(flag?: boolean): string {
    return flag === undefined ? '' : this.getText(flag ? 'faction.yes' : 'faction.no');
  }

  private pointsVars(answer: GuildAnswer): object {
    const { faction_rank: rank, day_pts, max_day_pts, season_pts, max_season_pts, alltime_pts } = answer;
    const bar = (name: 'season' | 'daily', points?: Numeric, max?: Numeric, percent?: Numeric) => ({
      name: this.getText(`faction.${name}`),
      points: formatFull(points),
      max: formatFull(max),
      percent,
    });
    return {
      has_points: rank !== undefined,
      rank: numberIn(rank) ? `${rank}${OrrinMobile.getOrdinalSuffix(numberIn(rank))}` : rank,
      alltime_pts: formatFull(alltime_pts),
      bars: [
        bar('season', season_pts, max_season_pts, answer.season_percent),
        bar('daily', day_pts, max_day_pts, answer.day_percent),
      ],
    };
  }

  private tabVars({ faction_quest }: GuildAnswer): object[] {
    const { complete_quests, total_quests, event_active } = faction_quest?.event_info ?? {};
    const hasMore = flagIn(event_active) && numberIn(complete_quests) !== numberIn(total_quests);
    return TABS.filter((tab) => tab !== 'faction_awards' || !isEmpty(faction_quest)).map((tab) => ({
      tab,
      name: this.getText(`faction.${tab}`),
      chosen: tab === 'faction_info',
      alert: tab === 'faction_awards' && hasMore,
    }));
  }

  /** Opens a tab. Does nothing if the guild has no such tab, such as quests. */
  private selectTab(wanted: Tab): void {
    if (!this.$(`#${wanted}_button`).length) return;
    this.chosen.tab = wanted;
    for (const tab of TABS) {
      this.$(`#${tab}_button`).toggleClass('chosen', tab === wanted);
      this.$(`#${tab}_container`).toggleClass('hide', tab !== wanted);
    }
  }

  /** Shows the reward of an invite link, or else the notice that the guild now accepts new members automatically. */
  greet(answer: GuildAnswer): void {
    if (showLinkRewards(answer) || !flagIn(answer.display_auto_invite_notice)) return;
    inlineCard().render('modal', this.autoInviteNotice(), true);
  }

  private autoInviteNotice(): string {
    const parts = ([1, 2, 3, 4] as const).map((part) => this.getText(`faction.auto_accept_notice_${part}`));
    return parts.join(this.getText('faction.faction'));
  }
}

function membershipOf({ is_member, is_recruiting }: Guild, { can_request_join, auto_invite }: GuildAnswer): Membership {
  if (is_member) return 'member';
  if (!is_recruiting) return 'closed';
  if (flagIn(can_request_join) !== true) return 'cancel';
  return flagIn(auto_invite) ? 'join' : 'ask';
}
