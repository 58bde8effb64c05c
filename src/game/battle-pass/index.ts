declare module '../../framework/names' {
  interface ViewKeys {
    battle_pass_view: 'BattlePassView';
    battle_pass_rewards_view: 'BattlePassRewardsView';
    battle_pass_challenges_view: 'BattlePassChallengesView';
    battlepass_panel_view: 'BattlepassPanelView';
  }
}

export { BattlePassOfferView } from './battle-pass-offer-view';
export { BattlePassView } from './battle-pass-view';
export { BattlePassChallengesView } from './challenges-view';
export { BattlepassPanelView } from './reward-panel-view';
export { BattlePassRewardsView } from './rewards-view';
