import type { Answers, Markup, Path } from '../../../../framework/names';
import { OrrinMobile } from '../../../application';
import { Composer, loadInto, messageOf, ownMessage, postToBoard } from '../../../shell';
import { flagIn, listOf } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { BossModel } from '../../boss-model';
import { battlePath, ownerPath } from '../../record';
import type { BattleParticipants, BossFeed, BossInfo, BossMessage, BossRewards, BossSummaryAndInfo } from '../answers';
import { BossOverlay } from '../frame/boss-overlay';
import type { BattleScreen } from '../sharing/boss-share-panel-view';
import { showResultToast } from '../sharing/result-toast';
import { shareBattle } from '../sharing/share-battle';
import { contribution, weaknesses } from './contribution';
import { participation, rewardGroups } from './rewards';

type Tab = 'feed' | 'summary' | 'info' | 'help' | 'rewards';

/** Overlay with the messages of a battle, its participants, information and rewards. */
@view<BossBattleActivityView>({
  events: {
    'click .bb_boss_activity_toggle': 'toggleActivity',
    'click .bb_invite_players': 'openShare',
  },
})
export class BossBattleActivityView extends BossOverlay {
  private battle_view?: BattleScreen;
  private readonly composer = new Composer({
    post: (msg) => this.postToBossBoard(msg),
    posted: (msg, { src }) => this.addOwn(msg, src),
    ids: { left: 'boss_message_left', send: 'bb_send_boss_message' },
  });

  override render(model: BossModel, battle_view?: BattleScreen, tab?: string): void {
    this.model = model;
    this.battle_view = battle_view;
    const about = model.has('raid_object') ? 'help' : 'info';
    const tabs = (['feed', 'summary', about, 'rewards'] as const).map((type) => ({
      type,
      id: `boss_activity_${type}`,
      name: this.getText(`boss_activity.${type}`),
    }));
    this.drawOverlay('boss_battle_activity_view', model.attributes, tabs);
    const requestedTab = tab === 'info' ? about : tab;
    this.openTab(tabs.find(({ type }) => type === requestedTab)?.type ?? 'feed');
  }

  toggleActivity({ currentTarget }: ViewEvent): void {
    this.openTab(currentTarget.dataset.type as Tab);
  }

  private openTab(tab: Tab): void {
    this.markTab(tab);
    const battle = this.model.attributes;
    const [boss, start] = [ownerPath(battle), battle.s_ts];
    if (tab === 'feed') this.loadTab(`do_get_boss_feed/${boss}`, this.feed);
    else if (tab === 'summary') this.loadTab(`do_get_boss_summary_and_info/${boss}/${start}`, this.summary);
    else if (tab === 'info') this.loadTab(`do_get_boss_info/${boss}/${start}`, this.info);
    else if (tab === 'rewards') this.loadTab(`do_get_boss_rewards/${boss}`, this.rewards);
    else this.drawTab(this.help());
  }

  /** Loads the contents of a tab. A late answer isn't drawn under another tab. */
  private loadTab<P extends Path>(path: P, draw: (answer: Answers[P]) => Markup): void {
    loadInto(this, '#boss_activity_content', path, (answer) => this.drawTab(draw.call(this, answer)));
  }

  private drawTab(markup: Markup): void {
    this.$('#boss_activity_content').html(markup);
    const form = this.$('#boss_composer');
    if (form.length) this.composer.draw(form, battlePath(this.model.attributes));
  }

  // --- the feed

  private feed({ txn, msg, feed, ...people }: BossFeed): Markup {
    const isOpen = flagIn(txn) ?? false;
    const rows = isOpen ? listOf(feed).map((entry) => this.message(entry, people)) : [];
    return this.markup('boss_feed_template', TEXTS, {
      rows,
      refusal: !isOpen && this.reason(msg),
      invite: isOpen && isAlone(rows, people),
    });
  }

  /** Only links from the server are drawn as markup. All other messages may have been typed by players. */
  private message({ msg, src, ...entry }: BossMessage, { imgs }: BattleParticipants): object {
    const isText = typeof msg === 'string';
    return {
      ...messageOf({ ...entry, msg: isText ? msg : '', src: imgs?.[entry.u_id] ?? src }),
      msg_html: !isText && OrrinMobile.renderSocialLink({ ...msg }),
    };
  }

  private postToBossBoard(msg: string): Promise<Answers['post_boss_msg_board']> {
    const { id: boss_id, u_id: boss_user_id = 0 } = this.model.attributes;
    OrrinMobile.logAnalyticsEvent('boss', { action: 'post_message' });
    const data = { msg, boss_id, boss_user_id, req_id: 'BossBattleActivityView.postToBossBoard' };
    return postToBoard(this, 'post_boss_msg_board', data, {
      list: '#boss_feed',
      path: `do_get_boss_feed/${ownerPath(this.model.attributes)}`,
      read: ({ feed }) => feed,
    });
  }

  private addOwn(msg: string, src?: string): void {
    this.$('#boss_feed_empty_message').remove();
    this.$('#boss_feed').prepend(this.framework.html('faction_msg_entry_template', ownMessage(msg, src)));
  }

  /** Opens the share panel. Raids can only be shared by their owner. */
  openShare(): void {
    const { type, is_owner } = this.model.attributes;
    if (type === 'raid' && !flagIn(is_owner)) {
      showResultToast(false, this.getText('fight_response.not_owner_share'));
      return;
    }
    shareBattle({ model: this.model, boss_view: this.battle_view, hide_settings: true });
  }

  // --- the other tabs

  private summary({ boss_summary, boss_info }: BossSummaryAndInfo): Markup {
    const { txn, msg, entries, ...people } = boss_summary ?? {};
    const isOpen = flagIn(txn) ?? false;
    const rows = listOf(entries).map(({ dmg, taken, xp, cash, ...entry }) => {
      const [dealt, hurt, learned, earned] = [dmg, taken, xp, cash].map(OrrinMobile.commaSplitNumber);
      const numbers = { dealt, hurt, learned, earned };
      const msg_html = this.markup('boss_summary_entry_template', 'boss_activity', numbers);
      return { ...this.message({ ...entry, msg: '' }, people), msg_html };
    });
    return this.markup('boss_summary_template', TEXTS, {
      contribution: boss_info && flagIn(boss_info.is_raid) && contribution(boss_info, this.model.attributes),
      rows: isOpen && rows,
      is_empty: isOpen && rows.length === 0,
      refusal: !isOpen && this.reason(msg),
      invite: isOpen && rows.length > 0 && isAlone(rows, people),
    });
  }

  private info(answer: BossInfo): Markup {
    if (flagIn(answer.is_raid)) return this.help();
    const { contrib, weak } = answer;
    return this.markup('boss_info_template', 'boss_activity', {
      refusal: !contrib && !weak && this.reason(),
      contribution: contribution(answer, this.model.attributes),
      weak: weaknesses(answer),
    });
  }

  private help(): Markup {
    return this.markup('boss_info_template', 'card', { is_raid: true });
  }

  private rewards(answer: BossRewards): Markup {
    const isOpen = flagIn(answer.txn) ?? false;
    return this.markup('boss_rewards_template', ['boss', 'boss_activity'], {
      refusal: !isOpen && this.reason(answer.msg),
      participation: participation(answer),
      kill: answer.hlp_req,
      groups: isOpen && rewardGroups(answer),
    });
  }

  private reason(msg?: string): string {
    return msg || this.getText('panel.refused');
  }
}

const TEXTS = ['boss_activity', 'game_alert', 'squad'] as const;

/** Returns whether no one else has joined the battle yet. */
const isAlone = (rows: object[], { user_ids }: BattleParticipants): boolean =>
  rows.length === 0 || listOf(user_ids).length === 1;
