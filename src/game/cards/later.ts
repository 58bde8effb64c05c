import type { InlineCard } from './card';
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
  change_name: { callback(name: string): void; msg?: string; cost?: Count };
}
type LaterCards = SharedCards & Record<Exclude<keyof typeof later, keyof SharedCards>, unknown>;

const { feedback } = soon('feedback');
/** With data it opens by itself, to ask for a rating. */
const rating: InlineCard<unknown> = { ...feedback, drawn: (host, data) => void (data && host.dismissCard(true)) };

export const later = {
  feedback: rating,
  ...soon(
    'armed_squad',
    'battle_achievements',
    'bounty_confirm',
    'battle_arena_locked',
    'battle_royale_leave_game',
    'battle_royale_game_over_modal',
    'change_name',
    'account_link_modal',
    'discord_info_modal',
  ),
  ...unseen('offline_achievement', 'account_link_reward_modal', 'native_notif_preprompt_modal', 'view_npp_invite'),
};
