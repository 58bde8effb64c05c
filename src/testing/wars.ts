// An arena that the player fights in, with one opponent:
//
//   await openArena({ 'get_battle_arena_feed/7': { messages: [] } });
//   await tap('.bb_fw_attack_target');

import { arena } from '../game/application/navigation/screens';
import type { ArenaFight, ArenaHeader, WarLobby, WarTarget } from '../game/event-battles/answers';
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

/** The opponent goes down. */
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
