import { answers } from './answers';
import type { Player } from './world/player';

/** The first steps, in order. A player takes part while the record has an `ftue_key`. */
const STAGES = [
  'login',
  'char_select',
  'name_change',
  'quest_intro',
  'quest_1',
  'quest_2',
  'quest_3',
  'level_up',
  'fight_intro',
  'fight_list_1',
  'fight_1',
  'skill_1',
  'fight_list_2',
  'fight_2',
  'inventory_intro',
  'inventory_gift',
  'inventory_go_to_arm',
  'inventory_arm',
  'post_inventory_arm',
  'fight_list_3',
  'fight_3',
  'skill_2',
  'properties_intro',
  'properties_buy',
  'properties_buy_modal',
  'grow_generals',
  'hired_generals',
  'human_generals',
  'hired_generals_buy',
  'daily_rewards',
  'daily_rewards_collect',
  'conclusion',
  'ftue_complete',
];

/** What the player did ends this stage, if it is the current one. */
export function finishStage(player: Player, stage: string): void {
  if (player.more.ftue_key === stage) player.more.ftue_key = STAGES[STAGES.indexOf(stage) + 1] ?? '';
}

export const tutorial = answers({
  'ftue_stage_update_trigger/:stage': ({ player }, stage) => {
    finishStage(player, stage);
    return {};
  },
});
