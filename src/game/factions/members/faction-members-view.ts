import $ from 'jquery';
import { player } from '../../application';
import { definedFields } from '../../application/defined-fields';
import { openPanel } from '../../shell';
import { listOf, type Numeric } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { FactionPage } from '../faction-page';
import type { Guild } from '../guild';
import type { MembersAnswer } from './answers';
import { connectionRows, memberRow, removalRights } from './rows';

const TABS = ['members', 'connections'] as const;
type Tab = (typeof TABS)[number];

/** The members of a guild with their points, and a tab with its allied and enemy guilds. */
@view<FactionMembersView>({
  events: {
    'click #faction_members_toggle': 'toggleMembers',
    'click #faction_connections_toggle': 'toggleConnections',
    'click .bb_faction_member_slide_up': 'viewMemberSlideUp',
  },
})
export class FactionMembersView extends FactionPage {
  /** The open tab. The back button reopens the page on it. */
  private chosen: { tab: Tab } = { tab: 'members' };

  override render(guild: Guild, tab: Tab = 'members'): Promise<void> {
    return this.loadPage(guild, `load_faction_members_new/${guild.f_id}`, (answer) => this.draw(guild, answer, tab));
  }

  toggleMembers(): void {
    this.selectTab('members');
  }

  toggleConnections(): void {
    this.selectTab('connections');
  }

  viewMemberSlideUp({ currentTarget }: ViewEvent): void {
    const { uid, name } = currentTarget.dataset;
    openPanel('faction_kick_member_panel_view', 'FactionKickMemberPanelView', (panel) => panel.render({ uid, name }));
  }

  /** Removes a member. Every answer that isn't a refusal means success, even an empty one. */
  async removeMember(uid: Numeric): Promise<void> {
    const { guild } = this;
    const page = $('#page_wrapper');
    const top = page.scrollTop() ?? 0;
    await this.transact(undefined, `do_faction_member_remove/${guild.f_id}/${uid}`, {
      expects: () => true,
      draw: () => this.render(guild).then(() => page.scrollTop(top)),
      refresh: () => this.refreshFrom(`load_faction_members_new/${guild.f_id}`, (answer) => this.draw(guild, answer)),
    });
  }

  private draw(guild: Guild, answer: MembersAnswer, tab: Tab = 'members'): void {
    const { tag, name, flag, count, max, friends, enemies } = answer;
    const connections = [
      { title: this.getText('faction.alliances'), guilds: connectionRows(friends, answer) },
      { title: this.getText('faction.enemies'), guilds: connectionRows(enemies, answer) },
    ];
    const vars = {
      ...this.headVars({ ...guild, ...definedFields({ tag, name, flag }) }),
      count,
      max,
      connections,
      connection_count: connections.reduce((sum, { guilds }) => sum + guilds.length, 0),
      ...this.memberVars(answer),
    };
    const texts = ['faction', 'message_view'] as const;
    this.open(guild, this.getText('faction.members'), this.markup('faction_members_list_template', texts, vars));
    const chosen = { tab };
    this.chosen = chosen;
    this.selectTab(tab);
    this.enter('faction_members', () => this.render(guild, chosen.tab));
  }

  private memberVars(answer: MembersAnswer): object {
    const { members } = answer;
    if (!members) return { is_hidden: true, title: this.getText('faction.members_hidden') };
    const me = player().get('user_id');
    const rights = removalRights(answer, me);
    const groups = [
      {
        title: this.getText('faction.officers'),
        rows: listOf(members.officers).map(memberRow(answer, me, rights.officers)),
      },
      {
        title: this.getText('faction.members_title'),
        rows: listOf(members.members).map(memberRow(answer, me, rights.members)),
      },
    ].filter(({ rows }) => rows.length);
    return {
      leader: members.leader && { ...memberRow(answer, me)(members.leader), is_leader: true },
      groups,
      can_recruit: !groups.length,
      faction_string: this.getText('faction.faction'),
    };
  }

  private selectTab(wanted: Tab): void {
    this.chosen.tab = wanted;
    for (const tab of TABS) {
      this.$(`#faction_${tab}_toggle`).toggleClass('chosen', tab === wanted);
      this.$(`#faction_${tab}_content_container`).toggleClass('hide', tab !== wanted);
    }
  }
}
