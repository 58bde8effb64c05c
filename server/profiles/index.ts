import type { ProfileAnswer } from '../../src/game/profiles/answers';
import { answers } from '../answers';
import { invite } from '../social/invites';
import { unfriend } from '../world/allies';
import { refusal, resultOf } from '../world/refusal';
import { achievements } from './achievements';
import { contracts } from './contracts';
import { dressing } from './dressing';
import { names } from './names';
import { own } from './own';
import { publicProfile } from './public';
import { sisterGame } from './sister-game';
import { trophies } from './trophies';

const others = answers({
  'view_profile/:player': ({ world, player }, id): ProfileAnswer => {
    const shown = world.players.get(Number(id));
    return shown ? { profile: publicProfile(player, shown) } : {};
  },
  'invite_user/:player': ({ world, player }, id) => resultOf(invite(world, player, id)),
  'drop_ally/:player': ({ world, player }, id) => {
    const ally = world.players.get(Number(id));
    if (!ally || !player.allies.has(ally)) return refusal("This player isn't in your clan.");
    unfriend(player, ally);
    return { txn: true };
  },
});

export const profiles = [achievements, contracts, dressing, names, others, own, sisterGame, trophies].flat();
