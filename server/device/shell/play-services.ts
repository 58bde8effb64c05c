import type { AppRating, GamePlayer, GameServices, ShareSheet } from '../../../src/platform/play-services';
import { facts, isIos } from './facts';
import { say } from './say';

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
  submitScore: async (id, value) => say('score', id, value),
  unlock: async (id) => say('achievement', id),
  showLeaderboards: async () => say('leaderboards'),
  showAchievements: async () => say('achievements'),
  resetAchievements: async () => say('achievements reset'),
};

export const rating: AppRating = {
  isDialogSupported: () => true,
  openDialog: async () => say('rating dialog'),
  openStore: async (appId) => say('store', appId),
};

export const shareSheet: ShareSheet = { share: async (options) => say('share', options) };
