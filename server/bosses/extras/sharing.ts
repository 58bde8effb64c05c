import settings from '../../../settings.json';
import type { BossBattleData } from '../../../src/game/bosses/record';
import { answers } from '../../answers';
import { postMessage } from '../../factions/news';
import type { Player } from '../../world/player';
import { refusal } from '../../world/refusal';
import { reasonNotToJoin } from '../access';
import { battleWith, ownBattle } from '../battle-store';
import { type Battle, hostId, isOpen } from '../battles';
import { bossWith, pictureOf } from '../bosses';
import { isTier, newInvite, tierOf } from '../raids/invites';

/** Lets owners invite others to their battle, or limit them. */
export const sharing = answers({
  'toggle_public/:boss': ({ player }, id) => {
    const battle = running(player, id);
    if (!battle) return { msg: OVER };
    battle.isPublic = !battle.isPublic;
    return { pub: battle.isPublic };
  },
  'set_max_helper_dmg/:boss/:damage': ({ player }, id, damage) => {
    const battle = running(player, id);
    if (!battle || battle.party) return refusal(OVER);
    const { min_helper_dmg: least, max_helper_dmg: most } = limits(battle);
    const limit = Number(damage);
    if (!Number.isInteger(limit) || limit < least || limit > most) {
      return refusal(`Choose a limit between ${least} and ${most}.`);
    }
    battle.helperLimit = limit;
    return { txn: true };
  },
  'refresh_raid_invite_code/:boss/:owner/:start/:tier': ({ world, player }, boss, owner, start, tier) => {
    const battle = battleWith(world, boss, owner, start);
    if (!battle?.party || battle.owner !== player || !isTier(tier)) return { result: false, msg: OVER };
    battle.party.invites[tier] = newInvite();
    return { result: true, msg: battle.party.invites[tier] };
  },
  'request_boss_help/:owner/:boss/:start': ({ world, player }, owner, id, start) => {
    const { guild } = player;
    const battle = battleWith(world, id, owner, start);
    if (!guild) return refusal('Join a guild first.');
    if (!battle || !isOpen(battle) || reasonNotToJoin(battle, player)) return refusal(OVER);
    if (battle.owner === player) battle.helpers = guild;
    const { boss, since } = battle;
    postMessage(guild, {
      from: player,
      text: `Who can help me with ${boss.name}?`,
      boss: { id: boss.id, owner: hostId(battle), since },
    });
    return { txn: true, msg: 'Your guild can see it on the board now.' };
  },
});

const OVER = "This battle isn't yours, or it's over.";

function running(player: Player, id: string): Battle | undefined {
  const boss = bossWith(id);
  const battle = boss && ownBattle(player, boss);
  return battle && isOpen(battle) ? battle : undefined;
}

/** Damage limits are set in steps of a hundred. */
const STEP = 100;
function limits({ boss, helperLimit }: Battle): { [K in keyof NonNullable<BossBattleData['hlp_dmg']>]: number } {
  const most = Math.ceil(boss.health / STEP) * STEP;
  return { current_helper_dmg: helperLimit ?? most, min_helper_dmg: STEP, max_helper_dmg: most };
}

/** Returns the fields for sharing, which only the owner's record has. */
export function sharingPart(battle: Battle): Partial<BossBattleData> {
  const { id, boss, owner, since, party } = battle;
  const path = party ? `boss/raid/${id}` : `boss/view/${owner?.id ?? 0}/${boss.id}/${since}`;
  const name = `${boss.name} (Boss Level ${boss.level})`;
  // The chat recognises raids by the name without a level and by the slash at the start.
  const shared = party
    ? { name: boss.name, path: `/${path}?invite=${owner ? party.invites[tierOf(owner)] : ''}` }
    : { name, path };
  return {
    // The chat turns texts of this form into a link.
    link: `link${JSON.stringify(shared)}$`,
    ...(!party && { hlp_dmg: limits(battle) }),
    help: {
      url: `${settings.links.appstore_url.applink}/${path}`,
      titl: name,
      cap: 'Skarnvald',
      img: pictureOf(boss),
      desc: "It's bigger than it looked. Bring friends!",
    },
  };
}
