import $ from 'jquery';
import { load, OrrinMobile, Router } from '../../application';
import { idPath, pathSegment } from '../../application/navigation/router-requests';
import { chat, faction, factionList } from '../../application/navigation/screens';
import { safeMarkup, showPlayer } from '../../shell';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { chatEngine } from '../screens';

/**
 * Base of the views whose texts may contain links, as drawn by `formatLink`. Links are written by other players and could
 * send harmful requests in the reader's name, so a link with invalid ids does nothing. A screen that a link opens closes
 * the chat.
 */
@view<LinkFollower>({
  events: {
    'click .bb-profile-link': 'viewPoster',
    'click .bb_chat_view_user': 'viewProfile',
    'click .bb_chat_invite': 'sendInvite',
    'click .bb_group_chat_invite': 'joinChatGroupViaUrl',
    'click .bb_chat_minigame_help': 'minigameHelp',
    'click .bb_chat_join_boss_battle': 'joinBossBattle',
    'click .bb_chat_join_raid_battle': 'joinRaidBattle',
    'click .bb_chat_view_faction': 'viewFaction',
    'click .bb_visit_faction': 'viewFactionList',
    'click .bb_external': 'openExternalLink',
  },
})
export abstract class LinkFollower extends ZEPView {
  /** The player has tapped an author's name or face. */
  viewPoster(tap: ViewEvent): void {
    this.viewProfile(tap);
  }

  viewProfile({ currentTarget }: ViewEvent): void {
    const { uid } = currentTarget.dataset;
    this.log('view_profile');
    const id = idPath(uid);
    if (id && id !== '0') showPlayer(id);
  }

  sendInvite(tap: ViewEvent): void {
    const { invite: code } = tap.currentTarget.dataset;
    this.log('send_invite');
    this.transact(tap, 'do_submit_invite_code/', {
      data: { code },
      expects: ({ submit_code_response }) => submit_code_response?.msg,
      ...this.replaceByAnswer(tap),
    });
  }

  /** Joins a group by the code in a link. The chat server then sends the messages about it. */
  joinChatGroupViaUrl(tap: ViewEvent): void {
    const code = pathSegment(tap.currentTarget.dataset.invite);
    if (!code) return;
    this.transact(tap, `do_join_group_chat_via_code/${code}`, {
      suppress_load_fn: true,
      expects: ({ join_response }) => flagIn(join_response?.txn_result) && join_response?.g_id,
      draw: (group) => {
        chatEngine().emit('joining_group_msg');
        chat().render('groups', `${group}`);
      },
      refused: () => void chatEngine().emit('expired_group_invite_url'),
      refresh: 'nothing',
    });
  }

  minigameHelp(tap: ViewEvent): void {
    const { method, minigameid, uid, ts } = tap.currentTarget.dataset;
    this.log('minigame_help');
    const ids = idPath(minigameid, uid, ts);
    if (method !== 'help_friend' || !ids) return;
    this.transact(tap, `minigame_help_friend/${ids}`, { expects: ({ msg }) => msg, ...this.replaceByAnswer(tap) });
  }

  joinBossBattle({ currentTarget }: ViewEvent): void {
    const { bossuid, bossid, bossts } = currentTarget.dataset;
    this.log('join_boss');
    // The request needs the boss before its owner, unlike the link.
    const ids = idPath(bossid, bossuid, bossts);
    if (ids) load(`do_load_boss_new/${ids}/`, Router.redirect);
  }

  joinRaidBattle({ currentTarget }: ViewEvent): void {
    const { raidid, raidinvite: invite } = currentTarget.dataset;
    this.log('join_raid');
    const id = pathSegment(raidid);
    if (!id) return;
    if (invite) load(`do_load_raid/${id}`, Router.redirect, { data: { invite } });
    else load(`do_load_raid/${id}/`, Router.redirect);
  }

  viewFaction({ currentTarget }: ViewEvent): void {
    this.log('view_faction');
    const id = idPath(currentTarget.dataset.fid);
    if (id) faction().renderFactionExternal(id);
  }

  viewFactionList(): void {
    factionList().showFactionList();
  }

  /** Opens web pages only: other addresses could run a script. */
  openExternalLink({ currentTarget }: ViewEvent): void {
    const { url = '' } = currentTarget.dataset;
    this.log('external_link');
    if (!/^https?:\/\//i.test(url)) return;
    chat().hardClose();
    this.framework.openWebPage(url);
  }

  protected log(action: string): void {
    OrrinMobile.logAnalyticsEvent('chat', { room: chatEngine().getRoom(), action });
  }

  /** Replaces the link with the server's message, after success and refusal alike. */
  private replaceByAnswer({ currentTarget }: ViewEvent) {
    const showMessage = (msg = this.getText('panel.refused')) => {
      $(currentTarget).replaceWith(this.framework.html('chat_inline_response_template', { msg_html: safeMarkup(msg) }));
      this.framework.notify('helped', 'goals');
    };
    return { draw: showMessage, refused: showMessage, refresh: 'nothing' } as const;
  }
}
