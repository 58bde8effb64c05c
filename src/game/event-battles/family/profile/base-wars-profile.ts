import type { Answers, TemplateId } from '../../../../framework/names';
import type { PATHS } from '../paths';
import { WarLayer } from '../war-part';

type Prefix = (typeof PATHS)[keyof typeof PATHS]['profile' | 'opponent'];
export type ProfilePath = (Prefix & keyof Answers) | `${Prefix}${string}`;
export type ProfileAnswer = Answers[ProfilePath];

/** Who somebody is in the war. Its answer has been accepted already. */
export abstract class BaseWarsProfile extends WarLayer {
  protected layProfile(template: TemplateId, title: string, vars: object): void {
    this.lay(this.draw(template, { back: 'fw_profile_modal_close_button', title, ...vars }));
  }

  abstract renderUserProfile(answer: ProfileAnswer, isLast: boolean): void;
  abstract renderOpponentProfile(answer: ProfileAnswer, isLast: boolean, id: string): void;
}
