// Opens a war with one opponent:
//
//   await openArena({ 'get_battle_arena_feed/7': { messages: [] } });
//   await tap('.bb_fw_attack_target');
//
// `openGuildWar` does the same for the guild wars.

import { arena, factionWars } from '../game/application/navigation/screens';
import type {
  ArenaFight,
  ArenaHeader,
  GuildFight,
  GuildWarHeader,
  WarLobby,
  WarTarget,
} from '../game/event-battles/answers';
import { startGame } from './game';
import { type GameServer, idle, type Replies } from './server';

export const ARENA: ArenaHeader = {
  is_active: true,
  is_in: true,
  time: 600,
  health: 90,
  max_health: 100,
  stamina: 9,
  offer_points: 12345,
  current_ts: 7,
};

export const TARGET: WarTarget = { eu_id: 'a1', alias: 'Hat' };

/** The player defeats the opponent. */
export const FIGHT: ArenaFight = {
  txn: true,
  msg: 'Hat goes down!',
  header: { health: 80, offer_points: 12355 },
  view: { our_alias: 'Kari', our_hp: 80, our_max_hp: 100, their_alias: 'Hat', their_hp: 0, their_max_hp: 60 },
  data: { winner: true, kill_opp: true, score: 30 },
};

export const LOBBY: WarLobby = {
  current_data: { start_ts: 1, end_ts: 2, is_active: false, is_enrolled: false, count: 3 },
};

export async function openArena(answers: Replies = {}): Promise<GameServer> {
  const server = await startGame({
    answers: {
      'get_battle_arena_header_data/': ARENA,
      'get_battle_arena_fight_list_data/': { targets: [TARGET] },
      'get_battle_arena_saved_list_data/': { targets: [TARGET] },
      'get_battle_arena_lobby_data/': { response: { txn: true, ...LOBBY } },
      'do_attack_battle_arena/a1/1': { response: FIGHT },
      ...answers,
    },
  });
  arena().render();
  await idle();
  return server;
}

export const GUILD_WAR: GuildWarHeader = {
  is_active: true,
  is_in: true,
  time: 600,
  health: 900,
  max_health: 1000,
  stamina: 9,
  tokens: 40,
  tokens_max: 50,
  war_points: '12,345',
  offer_points: 20,
  w_ts: 7,
  current_ts: 7,
  last_war_ts: 3,
  last_encd_id: 'me',
};

/** The player's guild defeats the other one. */
export const GUILD_FIGHT: GuildFight = {
  txn: true,
  msg: 'The Hats are down!',
  header: { health: 880, tokens: 39, war_points: '12,445', offer_points: false },
  view: {
    our_alias: 'Oars',
    our_div: 'A',
    our_hp: 880,
    our_max_hp: 1000,
    their_alias: 'Hats',
    their_div: 'B',
    their_hp: 0,
    their_max_hp: 60,
    their_kill_reward: 80,
  },
  data: { winner: true, kill_opp: true, points: 100, stamina: 1, token: 1 },
};

export async function openGuildWar(answers: Replies = {}): Promise<GameServer> {
  const server = await startGame({
    answers: {
      'get_faction_war_header_data/': GUILD_WAR,
      'get_faction_war_fight_list_data/': { targets: [{ eu_id: 'h1', alias: 'Hats', div: 'B' }] },
      'get_faction_war_lobby_data/': { response: { txn: true, ...LOBBY } },
      'do_attack_faction_war/h1/1': { response: GUILD_FIGHT },
      ...answers,
    },
  });
  factionWars().render();
  await idle();
  return server;
}
