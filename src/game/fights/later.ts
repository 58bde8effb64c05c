import { fills, standIn, tells } from '../shell/stand-in';
import type { Hitlist } from './answers';

declare module '../../framework/names' {
  interface ViewKeys {
    fight_drop_view: 'FightDropView';
    hitlist_view: 'HitlistView';
  }
}

export const FightDropView = standIn('Battle Drops', { preRender: tells() });
export const HitlistView = standIn('Bounties', { render: fills<[answer: Hitlist]>('#boss_collection') });
