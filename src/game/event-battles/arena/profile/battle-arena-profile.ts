import type { Answers } from '../../../../framework/names';
import { BaseWarsProfile } from '../../family/profile/base-wars-profile';

type Answer = Answers['get_battle_arena_profile/'];

export class BattleArenaProfile extends BaseWarsProfile {
  renderUserProfile({ response }: Answer): void {
    this.lay(this.draw('battle_arena_user_profile_template', { ...response }));
  }

  renderOpponentProfile(answer: Answer): void {
    this.renderUserProfile(answer);
  }
}
