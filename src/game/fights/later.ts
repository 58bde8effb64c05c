import type { RoutedAnswer } from '../application/answers';
import { opens, opensAnswer, standIn } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    arming_view: 'ArmingView';
    battle_view: 'BattleView';
  }
}

export const ArmingView = standIn('Arming', { render: opensAnswer });
export const BattleView = standIn('FIGHT', {
  loadFight: opensAnswer,
  loadHitlist: opens<[answer: RoutedAnswer]>('Bounties'),
  loadRivals: opens<[answer: RoutedAnswer]>('Rivals'),
  loadBosses: opens<[answer: RoutedAnswer]>('BOSSES'),
  loadBossBattle: opens<[answer: RoutedAnswer]>('BOSSES'),
  showFight: opens(),
  showHitlist: opens('Bounties'),
  showRivals: opens('Rivals'),
});
