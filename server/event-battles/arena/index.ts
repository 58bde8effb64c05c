import type { ArenaProfile, StanceAnswer } from '../../../src/game/event-battles/answers';
import type { RequestResult } from '../../../src/game/views/refusals';
import { charactersFor } from '../../account/characters';
import { answers } from '../../answers';
import type { World } from '../../world';
import { now } from '../../world/clock';
import type { Player } from '../../world/player';
import { refusal, resultOf } from '../../world/refusal';
import { named } from '../clock';
import { claim, pay, tiersOf } from '../rewards';
import { FORGOTTEN, mark, UNKNOWN } from '../verdicts';
import { arenas, identity, join } from './arena';
import { attack, fighterIn, guard, lowerGuard, OUTSIDE, revive } from './fight';
import { feedOf, leaderboardOf, lobbyOf, opponentsFor, profileOf, savedBy, wholeHeaderOf } from './records';

const joining = answers({
  'get_battle_arena_lobby_data/': ({ world, player }) => ({ response: { txn: true, ...lobbyOf(world, player) } }),
  'get_battle_arena_chars/': ({ player }) => ({ chars: charactersFor(player) }),
  'do_join_battle_arena/:character/:nickname': ({ world, player }, id, nickname) => enter(world, player, id, nickname),
  // A nickname that is empty, or nothing but dots, gets lost on the way.
  'do_join_battle_arena/:character': ({ world, player }, id) => enter(world, player, id, ''),
  'do_join_battle_arena/': ({ world, player }) => enter(world, player, '', ''),
  'do_collect_battle_arena/:arena': ({ world, player }, name) => ({ response: resultOf(collect(world, player, name)) }),
  'get_battle_arena_rewards/': () => ({ rewards: tiersOf('arena') }),
});

const fighting = answers({
  'get_battle_arena_header_data/': ({ world, player }) => wholeHeaderOf(world, player),
  'get_battle_arena_fight_list_data/': ({ world, player }) =>
    opponentsFor(arenas(world).current, fighterIn(world, player)),
  'get_battle_arena_fight_list_data_refresh/': ({ world, player }) => {
    const fighter = fighterIn(world, player);
    if (fighter) fighter.draws += 1;
    return opponentsFor(arenas(world).current, fighter);
  },
  'get_battle_arena_saved_list_data/': ({ world, player }) => savedBy(fighterIn(world, player)),
  'do_save_arena_target/:fighter': ({ world, player }, id) => ({ response: remember(world, player, id, true) }),
  'do_remove_arena_target/:fighter': ({ world, player }, id) => ({ response: remember(world, player, id, false) }),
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
    return { response: profile(world, player, current.of(player)?.id, String(current.starts)) };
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
    const arena = named(arenas(world), name);
    return arena ? feedOf(arena.of(player), fighterIn(world, player) !== undefined) : refusal(FORGOTTEN);
  },
  // Nobody sees how the others do before it is over.
  'get_battle_arena_leaderboard/': ({ world, player }) => {
    const groups = leaderboardOf(arenas(world).last);
    return { is_empty: !groups.length, groups, active: fighterIn(world, player) !== undefined };
  },
});

export const arena = [joining, fighting, looking].flat();

function enter(world: World, player: Player, id: string, nickname: string) {
  const msg = join(world, player, id, nickname);
  return { response: { join_result: !msg, msg }, ...(!msg && { lobby_data: lobbyOf(world, player) }) };
}

function collect(world: World, player: Player, name: string): string | undefined {
  const { last } = arenas(world);
  const fighter = last.of(player);
  if (String(last.starts) !== name || !fighter) return FORGOTTEN;
  const reason = claim(last, fighter);
  if (!reason) pay(player, fighter.payFor(last.rankOf(fighter)));
  return reason;
}

function remember(world: World, player: Player, id: string, isSaved: boolean): RequestResult {
  const fighter = fighterIn(world, player);
  return fighter ? mark(fighter, fighter.saved, arenas(world).current.with(id), isSaved) : refusal(OUTSIDE);
}

function stance(world: World, player: Player, msg?: string): StanceAnswer {
  const fighter = fighterIn(world, player);
  if (!fighter || msg) return refusal(msg ?? OUTSIDE);
  const isOn = fighter.guards > now();
  return {
    txn: true,
    response: { status: !isOn, delay: Math.max(0, Math.max(fighter.guards, fighter.rests) - now()) },
  };
}

function profile(world: World, player: Player, id = '', name = ''): RequestResult & ArenaProfile {
  const arena = named(arenas(world), name);
  const fighter = arena?.with(id);
  if (!arena || !fighter) return refusal(arena ? UNKNOWN : FORGOTTEN);
  return { txn: true, ...profileOf(arena, player, fighter) };
}
