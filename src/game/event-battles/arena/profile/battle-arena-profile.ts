import type { Answers } from '../../../../framework/names';
import { faceOf } from '../../../shell';
import { flagIn } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import { BaseWarsProfile } from '../../family/profile/base-wars-profile';
import { detailsOf, statsOf, strengthsOf } from './facts';

type Answer = Answers['get_battle_arena_profile/'];

/** A fighter's strength and statistics. In their own profile, players can reveal their identity. */
@view<BattleArenaProfile>({ events: { 'click #identity_toggle': 'toggleIdentity' } })
export class BattleArenaProfile extends BaseWarsProfile {
  renderUserProfile(answer: Answer, isLast: boolean): void {
    this.open(answer, isLast);
  }

  renderOpponentProfile(answer: Answer, isLast: boolean, enid: string): void {
    this.open(answer, isLast, enid);
  }

  private open({ response = { txn: true } }: Answer, isLast: boolean, enid?: string): void {
    const { alias, src, user, stats, own, saved, eu_id = enid } = response;
    const isOwn = flagIn(own) ?? !enid;
    const names = { save: 'ba_profile_save_target', drop: 'ba_profile_drop_target' };
    const vars = {
      alias,
      names,
      ...faceOf({ name: alias, src }),
      status: user?.status,
      is_down: flagIn(user?.dead),
      details: isOwn && detailsOf(user),
      strengths: strengthsOf(user?.strength),
      stats: statsOf(stats),
      is_own: isOwn,
      // Nicknames only last for one arena, so fighters of the last one can't be saved.
      target: !isOwn && !isLast && { enid: eu_id, is_saved: flagIn(saved), what: this.getText('battle_arena.target') },
    };
    this.showProfile('battle_arena_user_profile_template', this.getText('battle_arena.profile'), vars);
    this.$('.war-save').attr('id', 'ba_profile_save_target_btn');
    if (isOwn) this.showIdentity(response.hidden);
  }

  toggleIdentity(tap: ViewEvent): void {
    this.transact(tap, 'toggle_battle_arena_identity/', {
      can_queue: false,
      expects: ({ txn }) => flagIn(txn),
      draw: (_yes, { hidden }) => this.showIdentity(hidden),
      refused: (msg = this.getText('panel.refused')) => this.notify('render_msg', msg),
      refresh: () =>
        this.refreshFrom('get_battle_arena_profile/', ({ response }) => this.showIdentity(response?.hidden)),
    });
  }

  private showIdentity(hidden: unknown): void {
    const toggle = this.warMarkup('reveal_identity_toggle_template', { is_on: flagIn(hidden) });
    this.$('#battle_arena_reveal_container').html(toggle);
  }
}
