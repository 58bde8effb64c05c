import $ from 'jquery';
import { isEmpty } from '../../views/server-values';
import { isOpening, load } from '../navigation/opening';
import { arming, clan, dailyRewards, fights, footer, header, inlineCard, quests, shop } from '../navigation/screens';
import { OrrinMobile } from '../orrin';
import { player } from '../session/player';
import { applyBlackOverlay } from './highlight';
import type { NextHighlight, Scene } from './scene';

export interface Stage {
  /** Opens the stage's screen when the game starts in this stage. The default is the home screen. */
  openScreen?(scene: Scene): unknown;
  /** Opens the screen during play, too. In other stages the player has already tapped their way there. */
  opensDuringPlay?: true;
  /** The highlight on the screen that is drawn next. */
  highlight?: NextHighlight;
  run?(scene: Scene): void | Promise<void>;
}

const QUEST: Stage = {
  openScreen: questList,
  highlight: { darken: ['#quest_collection', '#travel_content_container'] },
};
const FIGHTS: Stage = { openScreen: fightList, highlight: { darken: ['#battle_list'] } };

/**
 * Returns a stage that ends when the player closes a result. If the result isn't on the page, because the game was
 * closed or the answer got lost, the next stage begins at once.
 */
const waitForResult = (result: string): Stage => ({
  async run(scene) {
    // During play, the result is drawn shortly after the stage begins.
    await (scene.opensScreen ? scene.drawn : scene.pause(1000));
    if (!$(result).length) scene.router.updateFTUEStage();
  },
});
const FIGHT = waitForResult('#bb_advance_ftue');
const PURCHASE = waitForResult('#item_purchase_response_results');

/**
 * The stages in the order of the tutorial. The game server decides which one comes next. The router needs the order to
 * recognise late answers.
 */
export const STAGES: Partial<Record<string, Stage>> = {
  login: {},
  char_select: { openScreen: characterSelection, opensDuringPlay: true },
  name_change: { run: ({ router }) => router.updateFTUEStage() },

  quest_intro: {
    opensDuringPlay: true,
    async run(scene) {
      await scene.host(['quest_intro_2', 'quest_intro_3']);
      await scene.drawn;
      scene.highlightAtHome('#home_quests_wrapper', { funnel_event: 'quest_host' });
    },
  },
  quest_1: QUEST,
  quest_2: QUEST,
  quest_3: QUEST,
  level_up: waitForResult('#ftue_level_up_close'),

  fight_intro: {
    opensDuringPlay: true,
    async run(scene) {
      await scene.drawn;
      await scene.host(['fight_intro_1']);
      scene.highlightAtHome('#home_battles_wrapper', { scroll: true, funnel_event: 'fight_1_host' });
    },
  },
  fight_list_1: FIGHTS,
  fight_1: FIGHT,
  skill_1: {
    openScreen: darkHome,
    async run(scene) {
      await scene.host(['skill_1']);
      inlineCard().render('skills');
    },
  },
  fight_list_2: {
    ...FIGHTS,
    opensDuringPlay: true,
    run() {
      inlineCard().dismissCard();
      footer().setVisible();
    },
  },
  fight_2: FIGHT,

  inventory_intro: {
    async run(scene) {
      await scene.drawn;
      await scene.host(['inventory_intro_1']);
      if (!scene.opensScreen) await scene.home();
      scene.highlightAtHome('#home_inventory_wrapper', { scroll: true, funnel_event: 'inventory_host_intro' });
    },
  },
  inventory_gift: {
    openScreen: () => shop().showInventory(),
    highlight: { darken: ['#bb_inventory_callout', '#inventory_filter_container', '#offer_items'] },
    run: (scene) => scene.host(['inventory_gift_1'], 'inventory_host_gift'),
  },
  inventory_go_to_arm: {
    openScreen: openWeapon,
    async run(scene) {
      await scene.host(['inventory_go_to_arm_1'], 'inventory_host_arm');
      // The weapon's card is missing if the page was reloaded during the purchase.
      if (!scene.opensScreen && !$('#inventory_item_info_go_to_arming').length) openWeapon(scene);
    },
  },
  inventory_arm: {
    openScreen: openLoadout,
    async run(scene) {
      if (scene.opensScreen) return;
      // During play, the loadout is loading when the stage begins, unless the page was reloaded on the way there.
      do await scene.pause(1000);
      while (isOpening());
      if (!$('#bb_autofill_loadout').length) openLoadout();
    },
  },
  post_inventory_arm: {
    async run(scene) {
      await scene.pause(1000);
      await scene.host(['post_inventory_arm'], 'inventory_arm_post_host');
      scene.router.updateFTUEStage();
    },
  },

  fight_list_3: {
    ...FIGHTS,
    opensDuringPlay: true,
    run(scene) {
      $('#social_modal_wrapper').remove();
      return scene.host(['fight_list_3'], 'fight_list_3_host');
    },
  },
  fight_3: FIGHT,
  skill_2: {
    openScreen: darkHome,
    async run(scene) {
      await scene.host(['skills_2_1', 'skills_2_2'], 'skills_defense_host');
      inlineCard().render('skills');
    },
  },

  properties_intro: {
    opensDuringPlay: true,
    async run(scene) {
      inlineCard().dismissCard();
      scene.host(['properties_intro'], 'properties_intro_host');
      await scene.drawn;
      scene.highlightAtHome('#home_rule_wrapper', { scroll: true });
    },
  },
  properties_buy: {
    openScreen: () => shop().showLand(),
    highlight: { darken: ['#travel_content_container', '#shop_cash_flow_container', '#offer_items'] },
    run: (scene) => scene.host(['properties_buy_1'], 'land_host'),
  },
  properties_buy_modal: PURCHASE,

  grow_generals: {
    opensDuringPlay: true,
    async run(scene) {
      await scene.drawn;
      scene.highlightAtHome('#home_clan_wrapper', { scroll: true });
    },
  },
  hired_generals: {
    openScreen: () => clan().showInvite(),
    highlight: { target: '#hired_squad_content_container', darken: ['#invite_container', '#squad_tabs'] },
    run: (scene) => scene.host(['hired_generals_1'], 'mob_hired_host'),
  },
  hired_generals_buy: PURCHASE,
  human_generals: {
    openScreen: () => clan().showFtueInvites(),
    opensDuringPlay: true,
    async run(scene) {
      await scene.host(['human_generals_1'], 'mob_human_host');
      applyBlackOverlay([]);
      await scene.drawn;
      // An invitation ends the stage. Without anybody to invite, the player would be stuck here.
      if ($('#invite_container').length && !$('.bb_hire_ally').length) scene.router.updateFTUEStage();
    },
  },

  daily_rewards: {
    opensDuringPlay: true,
    highlight: {
      target: '#daily_reward_icon',
      glow: 'ftue-yellow-glow-highlight-daily-icon',
      darken: ['#home_content', '#goals_content'],
      no_overflow_id: '#header_progress_container',
      funnel_event: 'goals_host',
    },
    async run(scene) {
      header().setGoalIconAccess();
      header().setGoalIconAccessActive(1);
      await scene.drawn;
      await scene.host(['daily_rewards_intro']);
      scene.router.highlightNextStep();
    },
  },
  daily_rewards_collect: {
    // Opens the reward card again: nothing that the player can tap leads to it in this stage.
    async openScreen(scene) {
      await scene.home();
      dailyRewards().preRender();
    },
  },

  conclusion: {
    opensDuringPlay: true,
    async run(scene) {
      await scene.host(['outro_1', 'push_notifications_intro']);
      scene.router.updateFTUEStage();
    },
  },
  ftue_complete: {
    async run(scene) {
      // When the tutorial ends, the home screen requests the first items, so it has to be drawn by then.
      if (scene.opensScreen) await scene.drawn;
      scene.router.finish();
    },
  },
};

/** Used at the end of the tutorial, and for stages that this client doesn't know. */
export const NO_LESSON: Stage = { run: ({ router }) => router.release() };

// --- screens

async function characterSelection(): Promise<void> {
  // The record that names this stage also contains the rewards. It is stored right after the stage has begun.
  await Promise.resolve();
  const { login_ab_rewards: rewards } = player().attributes;
  if (!isEmpty(rewards)) inlineCard().render('ab_rewards_modal', rewards, true);
  OrrinMobile.displayCharacterSelector();
}

function questList(): void {
  load('load_quest/', (answer) => quests().load(answer));
}

function fightList(): void {
  load('load_battle_list/', (answer) => fights().loadFight(answer));
}

/** Opens the inventory, and in it the card of the first weapon. */
function openWeapon(scene: Scene): void {
  scene.highlightNext({ should_perform_click: true });
  shop().showInventory();
}

function openLoadout(): void {
  load('load_arming/', (answer) => arming().render(answer));
}

/** Opens the home screen with everything dark, so that the player can't tap anything yet. */
async function darkHome(scene: Scene): Promise<void> {
  await scene.home();
  applyBlackOverlay(['#home_content']);
}
