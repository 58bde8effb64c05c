import type { BossBattleData } from '../../../src/game/bosses/record';
import type { Player } from '../../world/player';
import { type Battle, hostId, PARTY_HEALTH, type Party } from '../battles';
import { rewardProgress } from '../rewards';
import { ENERGY, energyFor, lastChoices, STAMINA } from '../rules';
import { TIERS, takenPlaces } from './invites';

/** Returns the fields that only the records of raids have. */
export function raidPart(player: Player, battle: Battle, party: Party): Partial<BossBattleData> {
  const { id, boss, owner, guild, since, killedAt, fighters } = battle;
  const { actions = 0 } = fighters.get(player) ?? {};
  const { energy, both, hasOneButton } = lastChoices(player);
  return {
    raid_object: {
      _id: id,
      boss_id: boss.id,
      user_id: hostId(battle),
      start_ts: since,
      owner_alias: owner?.name ?? guild?.name ?? '',
      defense: party.health,
      max_defense: PARTY_HEALTH,
      num_helpers: fighters.size,
      dead: Boolean(killedAt),
      tier: takenPlaces(battle),
      info_tiers: TIERS,
      // Only the owner gets the codes: everybody who knows one can pass it on.
      invites: owner === player ? party.invites : undefined,
    },
    energy: { min_heal_value: ENERGY.least, max_heal_value: ENERGY.most, last_heal: energy },
    attack_heal_combo_enabled: true,
    attack_heal_combo_layout: hasOneButton,
    attack_heal_combo: {
      min_value: STAMINA.power.least,
      max_st_value: STAMINA.power.most,
      max_en_value: energyFor(STAMINA.power.most),
      en_stam_ratio: ENERGY.ratio,
      last_amounts: { stamina: both, energy: energyFor(both) },
    },
    total_actions: actions,
    min_actions_percent_progress: rewardProgress(player, battle),
    reward_chance: true,
  };
}
