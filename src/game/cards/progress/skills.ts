import type { NoData } from '../../../framework/events';
import { cardFromAnswer } from '../card-from-answer';
import type { InlineCardView } from '../inline-card-view';

declare module '../../../framework/events' {
  interface AppEvents {
    skill_allocator_closed: NoData;
  }
  interface AppUserEvents {
    skill_pts: NoData;
  }
}

/** The frame around the rows of the skill view. */
export const skills = cardFromAnswer('check_skill_balance/', {
  template: 'alert_skills_template',
  texts: 'skill_alert',
  vars: (_, { model }) => ({ in_ftue: model.isInFtue() }),
  // The cross has closed the card already.
  taps: { '#close_skill_allocator': ({ framework }) => framework.notify('skill_allocator_closed', 'app') },
  drawn(host, balance) {
    const { framework, model } = host;
    // The tutorial gives its own points away.
    if (!model.get('skl') && !model.isInFtue()) {
      closeSkill(host);
      return;
    }
    const allocator = framework.getPersistentView('skill_view', 'SkillView');
    if (allocator) allocator.render(model.get('skills'), balance);
    framework.notify('skill_pts', 'app_user');
  },
});

export function closeSkill(host: InlineCardView): void {
  host.dismissCard();
  host.framework.notify('skill_allocator_closed', 'app');
}
