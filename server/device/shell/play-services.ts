import type { AppRating, GamePlayer, GameServices, ShareSheet } from '../../../src/platform/play-services';
import { facts, isIos } from './facts';
import { logAction } from './log-action';

let player: GamePlayer | undefined;
let onSignedIn: (player: GamePlayer) => void = () => {};

export const gameServices: GameServices = {
  ...(!isIos && { setUp: async () => {} }),
  onSignedIn(handler) {
    onSignedIn = handler;
  },
  onSignInFailed() {},
  async login() {
    player = { playerId: facts.uuid, playerDisplayName: 'Ylva' };
    onSignedIn(player);
  },
  isLoggedIn: () => player !== undefined,
  submitScore: async (id, value) => logAction('score', id, value),
  unlock: async (id) => logAction('achievement', id),
  showLeaderboards: async () => logAction('leaderboards'),
  showAchievements: async () => logAction('achievements'),
  resetAchievements: async () => logAction('achievements reset'),
};

export const rating: AppRating = {
  isDialogSupported: () => true,
  openDialog: async () => logAction('rating dialog'),
  openStore: async (appId) => logAction('store', appId),
};

export const shareSheet: ShareSheet = { share: async (options) => logAction('share', options) };
