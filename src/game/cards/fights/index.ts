/*
 * Builds the table entries for the cards of bounties, battle royale and the battle arena, and adds
 * their data types to `InlineCards`, so that the data passed with each key is checked. Two entries
 * come complete from their own modules, and the two simple ones are put together here from a
 * template and texts.
 */
import type { NoData } from '../../../framework/events';
import { ZEPLanguage } from '../../plugins';
import { questionFrame } from '../frames';
import type { CardDefinitions } from '../table';
import { type Bounty, confirmBounty } from './bounty';
import { leaveMatch, type MatchResult, matchOver } from './royale';

declare module '../table' {
  interface InlineCards extends FightCards {}
}

export interface FightCards {
  bounty_confirm: Bounty;
  battle_royale_game_over_modal: MatchResult;
  battle_royale_leave_game: NoData;
  battle_arena_locked: NoData;
}

export const fights: CardDefinitions<FightCards> = {
  bounty_confirm: confirmBounty,
  battle_royale_game_over_modal: matchOver,
  battle_royale_leave_game: {
    template: 'generic_modal_template',
    // The "Yes" button carries the class that `taps` listens to. "No" needs no handler here,
    // because its class already closes a card.
    vars: () =>
      questionFrame(
        ZEPLanguage.fetch('battle_royale_leave_game.title'),
        ZEPLanguage.fetch('battle_royale_leave_game.desc'),
        { class: 'ember bb-br-leave-game' },
      ),
    taps: { '.bb-br-leave-game': leaveMatch },
  },
  battle_arena_locked: {
    template: 'inline_card_coming_soon_template',
    vars: () => ({
      title: ZEPLanguage.fetch('card.battle_arena'),
      msg: ZEPLanguage.fetch('battle_arena.locked_desc'),
    }),
  },
};
