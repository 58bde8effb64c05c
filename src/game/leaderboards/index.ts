declare module '../../framework/names' {
  interface ViewKeys {
    leaderboard_view: 'LeaderboardView';
  }
}

export { LeaderboardView } from './leaderboard-view';
