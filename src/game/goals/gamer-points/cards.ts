import type { CardDefinitions } from '../../cards/table';
import { gamerPoints } from '../../models/gamer-points';

declare module '../../cards/table' {
  interface InlineCards extends GamerPointCards {}
}
export interface GamerPointCards {
  gamer_points: undefined;
}

export const gamerPointCards: CardDefinitions<GamerPointCards> = {
  gamer_points: {
    template: 'alert_gamer_point_template',
    texts: 'gamer_points',
    context: 'gamer_point_view',
    vars: () => ({ done: gamerPoints().total.done }),
    drawn(host) {
      const options = { template_id: 'gamer_point_alert_template', lang_key: 'skill_alert' } as const;
      const points = host.framework.getPersistentView('gamer_point_view', 'GamerPointView', options);
      if (points) points.render();
    },
  },
};
