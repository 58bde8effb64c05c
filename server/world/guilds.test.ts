import { expect, test } from 'vitest';
import { startWorld } from '../testing';
import { foundGuild, joinGuild, leaveGuild } from './guilds';
import { World } from './index';

test('six neighbours lead a guild each, and all members are linked to their guild', () => {
  const { guilds, neighbours } = new World();
  expect([...guilds.values()].map(({ leader }) => leader.name)).toEqual([
    'Gudrid Far-Sail',
    'Ylva',
    'Halvard Two-Axes',
    'Old Tove',
    'Ragna the Bold',
    'Ketil Half-Hand',
  ]);
  for (const guild of guilds.values()) for (const member of guild.members) expect(member.guild).toBe(guild);
  expect(neighbours.filter(({ guild }) => !guild)).toHaveLength(2);
});

test("the player's record shows their guild, which is deleted with its last member", async () => {
  const { ask, server, player, other } = await startWorld();
  const { world } = server;
  expect(await ask('load_user/')).toMatchObject({ user: { in_faction: false, faction_id: 0 } });

  const guild = foundGuild(world, player, { name: 'Oars', tag: 'OAR', flag: '' });
  joinGuild(other, guild);
  expect(await ask('refresh_user/')).toMatchObject({ user: { in_faction: true, faction_id: guild.id } });

  leaveGuild(world, player);
  expect(player.record()).toMatchObject({ in_faction: false, faction_id: 0 });
  expect([...guild.members]).toEqual([other]);
  leaveGuild(world, other);
  expect(world.guilds.get(guild.id)).toBeUndefined();
  expect(foundGuild(world, other, { name: 'Oars', tag: 'OAR', flag: '' }).id).not.toBe(guild.id);
});
