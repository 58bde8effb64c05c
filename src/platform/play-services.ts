// Game centre, store rating and the share sheet.

export interface GamePlayer {
  playerId: string;
  playerDisplayName: string;
  [field: string]: unknown;
}

export interface GameServices {
  /** Must succeed before any other call. Missing on iOS, where the services are ready at once. */
  setUp?(): Promise<void>;
  onSignedIn(handler: (player: GamePlayer) => void): void;
  onSignInFailed(handler: (error: unknown) => void): void;
  login(): Promise<void>;
  isLoggedIn(): boolean;
  submitScore(leaderboardId: string, value: number): Promise<void>;
  unlock(achievementId: string): Promise<void>;
  showLeaderboards(): Promise<void>;
  showAchievements(): Promise<void>;
  resetAchievements(): Promise<void>;
}

export interface AppRating {
  isDialogSupported(): boolean;
  openDialog(): Promise<void>;
  openStore(appId: string): Promise<void>;
}

export interface ShareOptions {
  url: string;
  subject?: string;
  message?: string;
  appPackageName?: string;
}

export interface ShareSheet {
  share(options: ShareOptions): Promise<void>;
}
