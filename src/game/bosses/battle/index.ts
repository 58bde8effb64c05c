declare module '../../../framework/names' {
  interface ViewKeys {
    boss_battle_details_view: 'BossBattleDetailsView';
    boss_chooser_view: 'BossChooserView';
    boss_layout_view: 'BossLayoutView';
  }
}

export { BossBattleDetailsView } from './boss-battle-details-view';
export { BossChooserView } from './choosers/boss-chooser-view';
export { BossLayoutView } from './choosers/boss-layout-view';
