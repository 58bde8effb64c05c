import type { ArenaProfile, StanceAnswer } from '../../../src/game/event-battles/answers';
import type { RequestResult } from '../../../src/game/views/refusals';
import { charactersFor } from '../../account/characters';
import { answers } from '../../answers';
import type { World } from '../../world';
import { now } from '../../world/clock';
import type { Player } from '../../world/player';
import { refusal, resultOf } from '../../world/refusal';
import { warNamed } from '../clock';
import { claimReward, giveWarReward, tiersOf } from '../rewards';
import { saveOrRemove, UNKNOWN_OPPONENT, UNKNOWN_WAR } from '../saved-opponents';
import { arenas, identity, join } from './arena';
import { attack, fighterIn, guard, lowerGuard, NOT_IN_ARENA, revive } from './fight';
import { feedOf, leaderboardOf, lobbyOf, opponentsFor, profileOf, savedTargetsOf, wholeHeaderOf } from './records';

const joining = answers({
  'get_battle_arena_lobby_data/': ({ world, player }) => ({ response: { txn: true, ...lobbyOf(world, player) } }),
  'get_battle_arena_chars/': ({ player }) => ({ chars: charactersFor(player) }),
  'do_join_battle_arena/:character/:nickname': ({ world, player }, id, nickname) =>
    joinAnswer(world, player, id, nickname),
  // A nickname that is empty or consists of dots disappears from the request's path.
  'do_join_battle_arena/:character': ({ world, player }, id) => joinAnswer(world, player, id, ''),
  'do_join_battle_arena/': ({ world, player }) => joinAnswer(world, player, '', ''),
  'do_collect_battle_arena/:arena': ({ world, player }, name) => ({ response: resultOf(collect(world, player, name)) }),
  'get_battle_arena_rewards/': () => ({ rewards: tiersOf('arena') }),
});

const fighting = answers({
  'get_battle_arena_header_data/': ({ world, player }) => wholeHeaderOf(world, player),
  'get_battle_arena_fight_list_data/': ({ world, player }) =>
    opponentsFor(arenas(world).current, fighterIn(world, player)),
  'get_battle_arena_fight_list_data_refresh/': ({ world, player }) => {
    const fighter = fighterIn(world, player);
    if (fighter) fighter.refreshes += 1;
    return opponentsFor(arenas(world).current, fighter);
  },
  'get_battle_arena_saved_list_data/': ({ world, player }) => savedTargetsOf(fighterIn(world, player)),
  'do_save_arena_target/:fighter': ({ world, player }, id) => ({ response: saveTarget(world, player, id, true) }),
  'do_remove_arena_target/:fighter': ({ world, player }, id) => ({ response: saveTarget(world, player, id, false) }),
  'do_attack_battle_arena/:fighter/:stamina': ({ world, player }, id, stamina) => ({
    response: attack(world, player, id, stamina),
  }),
  'battle_arena_revive/': ({ world, player }) => resultOf(revive(world, player)),
  'get_defensive_stance/': ({ world, player }) => stance(world, player),
  'enable_defensive_stance/': ({ world, player }) => stance(world, player, guard(world, player)),
  'disable_defensive_stance/': ({ world, player }) => stance(world, player, lowerGuard(world, player)),
});

const looking = answers({
  'get_battle_arena_profile/': ({ world, player }) => {
    const { current } = arenas(world);
    return { response: profile(world, player, current.fighterOf(player)?.id, String(current.starts)) };
  },
  'get_battle_arena_profile/:fighter/:arena': ({ world, player }, id, name) => ({
    response: profile(world, player, id, name),
  }),
  'get_battle_arena_opp_profile/:fighter': ({ world, player }, id) => ({
    response: profile(world, player, id, String(arenas(world).current.starts)),
  }),
  'get_battle_arena_opp_profile/:fighter/:arena': ({ world, player }, id, name) => ({
    response: profile(world, player, id, name),
  }),
  'toggle_battle_arena_identity/': ({ player }) => {
    const own = identity(player);
    own.isShown = !own.isShown;
    return { txn: true, hidden: own.isShown };
  },
  'get_battle_arena_feed/:arena': ({ world, player }, name) => {
    const arena = warNamed(arenas(world), name);
    return arena ? feedOf(arena.fighterOf(player), fighterIn(world, player) !== undefined) : refusal(UNKNOWN_WAR);
  },
  // The ranking of a running arena is secret, so this is always that of the last one.
  'get_battle_arena_leaderboard/': ({ world, player }) => {
    const groups = leaderboardOf(arenas(world).last);
    return { is_empty: !groups.length, groups, active: fighterIn(world, player) !== undefined };
  },
});

export const arena = [joining, fighting, looking].flat();

function joinAnswer(world: World, player: Player, id: string, nickname: string) {
  const msg = join(world, player, id, nickname);
  return { response: { join_result: !msg, msg }, ...(!msg && { lobby_data: lobbyOf(world, player) }) };
}

function collect(world: World, player: Player, name: string): string | undefined {
  const { last } = arenas(world);
  const fighter = last.fighterOf(player);
  if (String(last.starts) !== name || !fighter) return UNKNOWN_WAR;
  const reason = claimReward(last, fighter);
  if (!reason) giveWarReward(player, fighter.payFor(last.rankOf(fighter)));
  return reason;
}

function saveTarget(world: World, player: Player, id: string, isSaved: boolean): RequestResult {
  const fighter = fighterIn(world, player);
  return fighter
    ? saveOrRemove(fighter, fighter.saved, arenas(world).current.fighterWithId(id), isSaved)
    : refusal(NOT_IN_ARENA);
}

function stance(world: World, player: Player, msg?: string): StanceAnswer {
  const fighter = fighterIn(world, player);
  if (!fighter || msg) return refusal(msg ?? NOT_IN_ARENA);
  const isOn = fighter.guardedUntil > now();
  return {
    txn: true,
    response: { status: !isOn, delay: Math.max(0, Math.max(fighter.guardedUntil, fighter.nextGuardAt) - now()) },
  };
}

function profile(world: World, player: Player, id = '', name = ''): RequestResult & ArenaProfile {
  const arena = warNamed(arenas(world), name);
  const fighter = arena?.fighterWithId(id);
  if (!arena || !fighter) return refusal(arena ? UNKNOWN_OPPONENT : UNKNOWN_WAR);
  return { txn: true, ...profileOf(arena, player, fighter) };
}
