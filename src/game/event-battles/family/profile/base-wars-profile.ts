import type { Answers } from '../../../../framework/names';
import { view } from '../../../views/zep-view';
import type { PATHS } from '../paths';
import { WarLayer } from '../war-part';

type Prefix = (typeof PATHS)[keyof typeof PATHS]['profile' | 'opponent'];
export type ProfilePath = (Prefix & keyof Answers) | `${Prefix}${string}`;
export type ProfileAnswer = Answers[ProfilePath];

/** Who somebody is in the war. Its answer has been accepted already. */
@view<BaseWarsProfile>({ events: { 'click #fw_profile_modal_close_button': 'close' } })
export abstract class BaseWarsProfile extends WarLayer {
  abstract renderUserProfile(answer: ProfileAnswer, isLast: boolean): void;
  abstract renderOpponentProfile(answer: ProfileAnswer, isLast: boolean, id: string): void;
}
