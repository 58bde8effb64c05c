import { soon, unseen } from './soon';

declare module './table' {
  interface InlineCards extends LaterCards {}
}
type Count = number | string;

/** Those that other features open. */
interface SharedCards {
  /** How the clan is armed, from the inventory or, with `button`, from the allies. */
  armed_squad: { button?: boolean; [count: string]: unknown };
  /** What a fight has brought nearer. */
  battle_achievements: object[];
  /** The price that the server names, and whom it is for. */
  bounty_confirm: { profile: { u_id: Count; name: string }; response: object; src?: 'chat' };
}
type LaterCards = SharedCards & Record<Exclude<keyof typeof later, keyof SharedCards>, unknown>;

export const later = {
  ...soon(
    'armed_squad',
    'battle_achievements',
    'bounty_confirm',
    'battle_arena_locked',
    'battle_royale_leave_game',
    'battle_royale_game_over_modal',
  ),
  ...unseen('offline_achievement'),
};
