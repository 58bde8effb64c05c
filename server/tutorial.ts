import type { Path } from '../src/framework/names';
import { answers } from './answers';
import type { Player } from './world/player';

/**
 * Stages of the tutorial, each with the request that ends it. The client reports the end of the others. Players are in
 * the tutorial while their record has an `ftue_key`.
 */
const STAGES: [stage: string, endedBy?: Path][] = [
  ['login', 'load_user/'],
  ['char_select'],
  ['name_change'],
  ['quest_intro', 'load_quest/'],
  ['quest_1', 'do_quest/:quest'],
  ['quest_2', 'do_quest/:quest'],
  ['quest_3', 'do_quest/:quest'],
  ['level_up'],
  ['fight_intro', 'load_battle_list/'],
  ['fight_list_1', 'do_attack_target_new/:target/:boost'],
  ['fight_1'],
  ['skill_1', 'do_allocate_stats/'],
  ['fight_list_2', 'do_attack_target_new/:target/:boost'],
  ['fight_2'],
  ['inventory_intro', 'load_inventory_new/1'],
  ['inventory_gift'],
  ['inventory_go_to_arm', 'load_arming/'],
  ['inventory_arm', 'auto_loadout/:strength'],
  ['post_inventory_arm'],
  ['fight_list_3', 'do_attack_target_new/:target/:boost'],
  ['fight_3'],
  ['skill_2', 'do_allocate_stats/'],
  ['properties_intro', 'load_land/'],
  ['properties_buy'],
  ['properties_buy_modal'],
  ['grow_generals', 'load_clan/'],
  ['hired_generals'],
  ['hired_generals_buy'],
  ['human_generals'],
  ['daily_rewards', 'get_daily_reward_data/'],
  ['daily_rewards_collect'],
  ['conclusion'],
  ['ftue_complete'],
];

export const TUTORIAL_STAGES = STAGES.map(([stage]) => stage);

/** Moves the player to the next stage if this request ends the current one. */
export function advanceTutorial(player: Player, path: string): void {
  const stages = STAGES.filter(([, endedBy]) => endedBy === path).map(([stage]) => stage);
  if (stages.length) finishStage(player, ...stages);
}

/** Ends the current stage if it is one of these. Features call this when only some requests of a kind end it. */
export function finishStage(player: Player, ...stages: string[]): void {
  const { extraFields, oneTimeFields } = player;
  const current = extraFields.ftue_key;
  if (current && stages.includes(current)) {
    const [next = ''] = STAGES[STAGES.findIndex(([name]) => name === current) + 1] ?? [];
    extraFields.ftue_key = next;
    // The client waits for a new level in this stage. Leave one point of experience for the quest of the same request,
    // which is handled afterwards.
    if (next === 'level_up') player.gainExperience(player.experienceNeeded - player.experience - 1);
  }
  // Name the current stage even if this one was over: the page may have been reloaded before it learned that.
  if (extraFields.ftue_key) oneTimeFields.ftue_key = extraFields.ftue_key;
}

export const tutorial = answers({
  'ftue_stage_update_trigger/:stage': ({ player }, stage) => {
    finishStage(player, stage);
    return {};
  },
});
