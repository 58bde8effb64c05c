import type { ChatGameLink } from '../../src/game/chat/engine/links';
import { battlesIn } from '../bosses/battle-store';
import { sharingPart } from '../bosses/extras/sharing';
import { CALENDAR } from '../minigames/calendar';
import { idOf } from '../minigames/game';
import type { World } from '../world';
import { now } from '../world/clock';

export const linkTo = (link: ChatGameLink): string => `link${JSON.stringify(link)}$`;

/** Returns the messages in the room for calls for help. They show one link of each kind that the chat knows. */
export function jobsIn(world: World): [name: string, text: string][] {
  const battles = battlesIn(world).flatMap((battle): [string, string][] => {
    const { link } = sharingPart(battle);
    return battle.owner && link && world.neighbours.includes(battle.owner) ? [[battle.owner.name, link]] : [];
  });
  const ylva = world.neighbours.find(({ name }) => name === 'Ylva');
  return [
    ...battles,
    [
      'Ketil Half-Hand',
      linkTo({ name: 'Ketil needs Help with a door', path: `minigame/help_friend/${idOf(CALENDAR)}/1003/${now()}` }),
    ],
    ['Ylva', linkTo({ name: 'The Grey Pack', path: `/factions/profile/${ylva?.guild?.id}` })],
    ['Gudrid Far-Sail', linkTo({ name: 'Gudrid (Level 35)', path: 'profile/view/1008', invite_code: 'GUDRID' })],
    ['Brother Odd', linkTo({ name: 'An Elite Oar', path: 'profile/view/1007' })],
    ['Old Tove', linkTo({ name: 'Five chairs, four behinds', path: 'groups', gc_code: 'TOVE' })],
  ];
}
