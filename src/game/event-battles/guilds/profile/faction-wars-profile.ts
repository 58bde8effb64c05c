import type { Answers } from '../../../../framework/names';
import { player } from '../../../application';
import { formatFull } from '../../../application/formatting/number-formats';
import { faction, profileModal } from '../../../application/navigation/screens';
import { faceOf, loadInto } from '../../../shell';
import { flagIn, isSameId, listOf, type Numeric, numberIn } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { GuildMate, GuildWarProfile } from '../../answers';
import { BaseWarsProfile } from '../../family/profile/base-wars-profile';
import { groupsOf } from './stats';

type Answer = Answers['get_faction_war_profile/'];

const TABS = ['stats', 'members'] as const;
type Tab = (typeof TABS)[number];

const CONTENTS = '#fw_user_profile_contents';

/** A guild's statistics in a war. For the player's own guild, there is also a list of members. */
@view<FactionWarsProfile>({
  events: {
    'click .fw_modal_tab': 'toggleTab',
    'click .bb_view_profile': 'viewAllyProfile',
    'click .bb_fw_refill_target': 'refillTarget',
    'click #bb_fw_view_profile': 'viewProfile',
  },
})
export class FactionWarsProfile extends BaseWarsProfile {
  /** The tab that was open last. It is kept for the next visit. */
  private current_tab: Tab = 'stats';
  private guild: GuildWarProfile = {};
  private is_own = false;
  private show_last = false;

  renderUserProfile({ response }: Answer, isLast: boolean): void {
    this.open(response?.data, isLast, { own: true });
    this.renderUserProfileContents();
  }

  renderOpponentProfile({ response }: Answer, isLast: boolean, enid: string): void {
    const { is_saved, hidden, g_id } = response?.data ?? {};
    const what = this.getText('faction_wars.target');
    const actions = !isLast && { enid, what, is_saved: flagIn(is_saved), has_page: !flagIn(hidden) && Boolean(g_id) };
    this.open(response?.data, isLast, { actions });
    this.renderStats();
  }

  private open(
    data: GuildWarProfile | undefined,
    isLast: boolean,
    more: { own?: boolean; actions?: object | false },
  ): void {
    const guild = data ?? {};
    this.is_own = more.own ?? false;
    this.guild = guild;
    this.show_last = isLast;
    const face = faceOf({ name: guild.alias, src: guild.img });
    const names = { save: 'bb_fw_save_target', drop: 'bb_fw_drop_target' };
    const vars = { ...guild, ...face, names, formatted_date: this.dateOf(isLast), ...more };
    this.showProfile('faction_wars_profile_template', this.getText('faction_wars.faction_title'), vars);
  }

  // --- the player's own guild

  toggleTab({ currentTarget }: ViewEvent): void {
    this.current_tab = currentTarget.dataset.section as Tab;
    this.renderUserProfileContents();
  }

  private renderUserProfileContents(): void {
    const { current_tab } = this;
    const tabs = TABS.map((tab) => ({
      tab,
      name: this.getText(`faction_wars.${tab}`),
      chosen: tab === current_tab,
    }));
    this.$('#fw_profile_modal_tab_container').html(this.warMarkup('faction_war_user_profile_tabs_template', { tabs }));
    if (current_tab === 'members') this.renderMembers();
    else this.renderStats();
  }

  private renderStats(): void {
    const { guild, is_own: own } = this;
    const vars = { ...guild, own, groups: groupsOf(guild, own) };
    this.$(CONTENTS).html(this.warMarkup('faction_wars_profile_stats_template', vars));
  }

  private renderMembers(): void {
    const { last_war_ts } = this.parent.header.header_data;
    const path = this.show_last
      ? (`get_faction_war_member_list_data/${last_war_ts}` as const)
      : 'get_faction_war_member_list_data/';
    loadInto(this, CONTENTS, path, ({ members }) => this.drawMembers(listOf(members)));
  }

  private drawMembers(guildMates: GuildMate[]): void {
    const members = guildMates.map((mate) => ({
      ...mate,
      skills: formatFull(mate.skills),
      points: formatFull(mate.points),
    }));
    const vars = { members, show_last: this.show_last };
    this.$(CONTENTS).html(this.warMarkup('faction_wars_user_profile_members_template', vars));
  }

  // --- members

  /** Reloads the members if they are on the screen. */
  refreshMembers(): void {
    if (this.el.isConnected && this.is_own && this.current_tab === 'members') this.renderMembers();
  }

  /** Shows a member's profile card. Its buttons lead to other screens, so closing it also closes the war. */
  viewAllyProfile({ currentTarget }: ViewEvent): void {
    const { uid } = currentTarget.dataset;
    if (!uid || isSameId(uid, player().get('user_id'))) return;
    this.ask(`view_profile/${uid}`, (_profile, answer) => profileModal().showWithin('faction_wars', answer), {
      place: 'profile',
      expects: 'profile',
    });
  }

  refillTarget({ currentTarget }: ViewEvent): void {
    const { uid: user_id = '' } = currentTarget.dataset;
    const tokens = numberIn(this.tokensOf(user_id).text());
    this.framework.notify('gift_tokens', 'faction_wars', { user_id, tokens });
  }

  updateTokenCounts(u_id: Numeric, qty: Numeric): void {
    const tokens = this.tokensOf(u_id);
    tokens.text(numberIn(tokens.text()) + numberIn(qty));
  }

  private tokensOf(u_id: Numeric): JQuery {
    return this.$('[data-tokens]').filter((_, { dataset }) => isSameId(dataset.tokens, u_id));
  }

  // --- another guild

  /** Opens the guild's page, which closes the war. */
  viewProfile(): void {
    const { g_id } = this.guild;
    if (g_id) faction().renderFactionExternal(g_id);
  }
}
