import { load, OrrinMobile, Router } from '../../application';
import type { InlineCard } from '../../cards/card';
import { goToAdventure, goToBattleList, goToLand, goToQuestList } from '../../cards/destinations';
import { type Frame, gotItButton } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import { ZEPLanguage } from '../../plugins';
import { itemTile } from '../../shell';
import type { ViewEvent } from '../../views/zep-view';
import type { Requirement } from '../record';

/** Opens the place where a requirement can be earned, by its category. There is none for levels. */
const DESTINATIONS = new Map<string, (host: InlineCardView, requirement: Requirement) => void>([
  ['location', goToQuestList],
  ['battle', goToBattleList],
  ['empire', goToLand],
  ['quest', (host, { location_id = '', quest_id = '' }) => goToAdventure(host, location_id, quest_id)],
  [
    'key',
    (host, { zone }) => {
      host.dismissCard();
      load(`do_location/${zone}`, Router.redirect);
    },
  ],
]);

/** Lists what the player still needs to fight a boss. */
export const requirementsCard: InlineCard<Requirement[]> = {
  template: 'generic_modal_template',
  vars: (requirements, host): Frame => ({
    title: `${ZEPLanguage.fetch('boss_card.requirements')} (${requirements.length})`,
    desc: ZEPLanguage.fetch('boss_card.to_unlock'),
    content_html: host.markup('boss_requirements_template', 'boss_card', {
      requirements: requirements.map((requirement, index) => ({
        ...itemTile({ src: pictureOf(requirement), name: requirement.title, note: requirement.subtitle }),
        destination:
          DESTINATIONS.has(requirement.category) &&
          (requirement.category === 'key' ? 'quests_zone' : requirement.category),
        index,
      })),
    }),
    buttons: [gotItButton()],
  }),
  taps: { '.boss-requirement': openDestination },
};

function openDestination(host: InlineCardView, { currentTarget }: ViewEvent, requirements: Requirement[]): void {
  const requirement = requirements[Number(currentTarget.dataset.index)];
  if (requirement) DESTINATIONS.get(requirement.category)?.(host, requirement);
}

function pictureOf({ category, path, alt_path }: Requirement): string {
  const isOurs = category === 'location' || category === 'level';
  return isOurs && alt_path ? OrrinMobile.framework.config('framework.cdn_url') + alt_path : (path ?? '');
}
