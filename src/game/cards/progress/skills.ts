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

/** The card around the skill view, which draws the rows itself. */
export const skills = cardFromAnswer('check_skill_balance/', {
  template: 'alert_skills_template',
  texts: 'skill_alert',
  vars: (_, { model }) => ({ in_ftue: model.isInFtue() }),
  // The close button has already closed the card.
  taps: { '#close_skill_allocator': ({ framework }) => framework.notify('skill_allocator_closed', 'app') },
  drawn(host, balance) {
    const { framework, model } = host;
    // The tutorial has skill points of its own, which the player's record doesn't count.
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
