import type { PlayerProfile } from '../../src/game/profiles/answers';
import { areSeparated } from '../fights/feuds';
import { areAtPeace, areSkirmishing, clanSizeOf } from '../fights/opponents';
import { fightStatsOf } from '../fights/rules';
import { canGive } from '../social/gifts';
import { ACHIEVEMENT_SECTIONS, CATEGORIES, countEarned } from '../world/achievements';
import { armsOf, itemsIn } from '../world/arms';
import { armRecord } from '../world/items';
import type { Player } from '../world/player';
import { isOnline } from '../world/presence';
import { circleOf } from './contracts';
import { trophyCase } from './trophies';

/** Returns a player's profile as another player sees it. */
export function publicProfile(player: Player, shown: Player): PlayerProfile {
  const { id, name, picture, level, guild } = shown;
  const ally = player.allies.has(shown);
  const { wins, losses, kills } = fightStatsOf(shown);
  return {
    u_id: id,
    name,
    src: picture,
    desc: `Level ${level}`,
    faction: guild && { faction_id: guild.id, tag: guild.tag, flag: guild.flag, faction_name: guild.name },
    ...(guild && guild === player.guild && { faction_connection: 'member', faction_connection_lang: 'Your Guild' }),
    blacklist_enabled: true,
    blacklisted: areSeparated(player, shown),
    // Always send this text, because the client also shows it right after the player has blacklisted the other one.
    blacklisted_lang: `You and ${name} can't attack each other because of the blacklist.`,
    hide_action: areAtPeace(player, shown),
    faction_civil_war: ally && areSkirmishing(player, shown),
    attack_action: { action: [{ state: 'attack' }, { state: 'punch' }, { state: 'bounty' }] },
    defend_action: { action: [{ state: 'counter' }] },
    stat: Object.entries({
      'Battles Won': wins,
      'Battles Lost': losses,
      Knockouts: kills,
      Clan: clanSizeOf(shown),
    }).map(([name, count]) => ({ name, val: count.toLocaleString('en') })),
    ach: Object.entries(CATEGORIES).map(([category, title]) => {
      const all = ACHIEVEMENT_SECTIONS.filter((group) => group.category === category).flatMap(
        ({ achievements }) => achievements,
      );
      return { title, count: countEarned(shown, all), total: all.length };
    }),
    trophy_case: trophyCase(shown),
    arm: { i_data: itemsIn(armsOf(shown)).map(armRecord) },
    contracts: { data: circleOf(shown).data?.filter(({ timer }) => timer) },
    ally,
    can_gift: canGive(player, shown),
    online: isOnline(shown),
  };
}
