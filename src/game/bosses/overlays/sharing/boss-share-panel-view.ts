import { OrrinMobile } from '../../../application';
import { inlineCard, screen } from '../../../application/navigation/screens';
import { acceptedResult, BottomPanelView, postToChat, shareLink } from '../../../shell';
import type { BottomPanelOptions } from '../../../shell/panels/bottom-panel-view';
import { flagIn } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { BossModel } from '../../boss-model';
import { isSameBattle, ownerPath, type RaidParty, type Tier, viewPath } from '../../record';
import { switchPublic } from './public-switch';
import { showResultToast } from './result-toast';
import { tiersOf } from './tiers';

/** The battle on the screen, which shows messages in its own panel. */
export interface BattleScreen {
  el: HTMLElement;
  animateErrorResponse(text: string, success: boolean): void;
}

export interface SharePanelOptions {
  model: BossModel;
  boss_view?: BattleScreen;
  /** Leaves out the button for the settings. */
  hide_settings?: boolean;
}

type Room = 'world' | 'job' | 'faction';

const settings = screen('boss_battle_share_settings_view', 'BossBattleShareSettingsView');

/** Panel to invite others to a battle by link, chat or the guild's message board. Opened by `shareBattle`. */
@view<BossSharePanelView>({
  events: {
    'click #bb_share_boss_link': 'shareBossLink',
    'click #bb_share_raid_link': 'shareRaidLink',
    'click #bb_share_world_chat, #bb_share_job_chat, #bb_share_faction_chat': 'shareInChat',
    'click #bb_share_faction_board': 'postToFaction',
    'click #bb_share_settings': 'displayShareSettings',
    'change #raid_share_public_toggle': 'setRaidBossPublic',
    'click .bb-share-tier': 'changeShareTier',
    'click .bb-refresh-invite-link': 'refreshInviteLink',
    'click #bb_close_share_panel': 'close',
  },
})
export class BossSharePanelView extends BottomPanelView {
  declare model: BossModel;
  private boss_view?: BattleScreen;
  private hide_settings = false;
  /** Tier of levels that the invite link is for. */
  private active_tier?: Tier;

  override postInit({ model, boss_view, hide_settings = false, ...options }: SharePanelOptions & BottomPanelOptions) {
    super.postInit(options);
    // The chosen tier belongs to the previous raid.
    if (!this.model || !isSameBattle(this.model.attributes, model.attributes)) this.active_tier = undefined;
    this.model = model;
    this.boss_view = boss_view;
    this.hide_settings = hide_settings;
  }

  override render(): void {
    const is_world = this.model.get('type') === 'world';
    this.draw({
      link: 'bb_share_boss_link',
      rooms: this.rooms('job_chat', 'faction_chat', 'faction_board'),
      settings: !this.hide_settings && { is_world },
    });
  }

  /** Draws the panel of a raid. Unless the raid is public, each tier of levels has its own invite link. */
  render_raid(chosen?: Tier): void {
    const pub = flagIn(this.model.get('pub')) ?? false;
    const tiers = pub ? [] : tiersOf(this.party, this.framework.getNetwork());
    this.draw({
      public_switch: { id: 'raid_share_public_toggle' },
      link: (pub || chosen) && 'bb_share_raid_link',
      rooms: pub ? this.rooms('world_chat', 'job_chat', 'faction_chat') : [],
      tiers: chosen ? [] : tiers,
      chosen: tiers.find(({ tier }) => tier === chosen),
    });
    this.$('#raid_share_public_toggle').prop('checked', pub);
  }

  // --- links

  shareBossLink(): void {
    const battle = this.model.attributes;
    shareLink('boss', `boss/view/${ownerPath(battle)}/${battle.s_ts}`);
  }

  shareRaidLink(): void {
    const { _id, invites } = this.party;
    shareLink('raid', `boss/raid/${_id}`, { invite: this.active_tier && invites?.[this.active_tier] });
  }

  // --- the chat and the guild's board

  /** Closes the panel first: connecting to the chat takes a while, and a second tap would post the battle twice. */
  async shareInChat({ currentTarget }: ViewEvent): Promise<void> {
    const room = currentTarget.dataset.room as Room;
    OrrinMobile.logAnalyticsEvent('boss', { action: 'share_boss', target: `${room}_chat` });
    this.close();
    const isPosted = await postToChat(this.model.get('link'), room);
    const text = this.getText(isPosted ? 'share_panel.shared' : 'share_panel.not_shared');
    showResultToast(isPosted, text);
  }

  async postToFaction(tap: ViewEvent): Promise<void> {
    const { model, boss_view } = this;
    const isPresent = this.trackPresence();
    OrrinMobile.logAnalyticsEvent('boss', { action: 'share_boss', target: 'faction_message' });
    const battle = model.attributes;
    const answer = await this.transact(tap, `request_boss_help/${ownerPath(battle)}/${battle.s_ts}`, {
      expects: acceptedResult,
      refused: (msg) => showResultToast(false, msg),
      refresh: 'nothing',
    });
    if (!answer) return;
    if (isPresent()) this.close();
    const text = answer.msg || this.getText('share_panel.shared');
    const isSeen = boss_view?.el.isConnected && !document.getElementById('boss_battle_overlay');
    if (isSeen) boss_view.animateErrorResponse(text, true);
    else showResultToast(true, text);
  }

  // --- who can join

  displayShareSettings(): void {
    const { model } = this;
    this.close();
    settings().render(model);
  }

  setRaidBossPublic(tap: ViewEvent): void {
    const isPresent = this.trackPresence();
    switchPublic(this, tap, this.model, this.party.boss_id, () => isPresent() && this.render_raid());
  }

  changeShareTier({ currentTarget }: ViewEvent): void {
    this.active_tier = currentTarget.dataset.tier as Tier;
    this.render_raid(this.active_tier);
  }

  /** Replaces the invite code, so that the old link stops working. A card shows the new code. */
  async refreshInviteLink(tap: ViewEvent): Promise<void> {
    const { model, party, active_tier: tier } = this;
    if (!tier) return;
    const isPresent = this.trackPresence();
    const { boss_id, user_id, start_ts, invites } = party;
    const code = await this.transact(tap, `refresh_raid_invite_code/${boss_id}/${user_id}/${start_ts}/${tier}`, {
      expects: ({ result, msg }) => flagIn(result) && msg,
      refused: (msg) => showResultToast(false, msg),
      refresh: () => this.refreshFrom(viewPath(model.attributes), ({ boss }) => boss && model.update(boss)),
    });
    if (!code) return;
    model.set({ raid_object: { ...party, invites: { ...invites, [tier]: code } as RaidParty['invites'] } });
    if (!isPresent()) return;
    this.close();
    inlineCard().render('raid_invite_renew', { code });
  }

  private get party(): RaidParty {
    return this.model.get('raid_object') as RaidParty;
  }

  private rooms(...keys: (keyof typeof ROOMS)[]): object[] {
    return keys.map((key) => ({ ...ROOMS[key], id: `bb_share_${key}`, name: this.getText(`share_panel.${key}`) }));
  }

  private draw(vars: object): void {
    this.drawContent(this.markup('boss_share_template', ['share_panel', 'invite'], vars));
  }
}

const ROOMS = {
  world_chat: { room: 'world', icon: 'icon-chat' },
  job_chat: { room: 'job', icon: 'icon-adventures' },
  faction_chat: { room: 'faction', icon: 'icon-guild' },
  faction_board: { icon: 'icon-write' },
};
