import type { Answers, TemplateId } from '../../../../framework/names';
import type { PATHS } from '../paths';
import { WarLayer } from '../war-part';

type Prefix = (typeof PATHS)[keyof typeof PATHS]['profile' | 'opponent'];
export type ProfilePath = (Prefix & keyof Answers) | `${Prefix}${string}`;
export type ProfileAnswer = Answers[ProfilePath];

/** Base of the fighters' profiles. They only get answers that the server has accepted. */
export abstract class BaseWarsProfile extends WarLayer {
  protected showProfile(template: TemplateId, title: string, vars: object): void {
    this.showLayer(this.warMarkup(template, { back: 'fw_profile_modal_close_button', title, ...vars }));
  }

  abstract renderUserProfile(answer: ProfileAnswer, isLast: boolean): void;
  abstract renderOpponentProfile(answer: ProfileAnswer, isLast: boolean, id: string): void;
}
