/*
 * Turns the result of a battle royale match into a prize card and lets the player leave the match
 * from it. Rewards that are missing or not earned drop out before the card is drawn. The next
 * button and the leaderboard button both go through `leaveMatch`, which hands the closing of the
 * card to `leaveGame` as a callback.
 */
import { OrrinMobile, player } from '../../application';
import { battleRoyale, screen } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { gainsOf, type Prize, pictureOf } from '../../shell';
import { flagIn, type Numeric, numberIn } from '../../views/server-values';
import type { InlineCard } from '../card';
import { prizeCard } from '../frames';
import type { InlineCardView } from '../inline-card-view';

/** Each reward counts only if its `result` is true. */
export interface MatchResult {
  /**
   * `rank` is the place in the match, while `placed` is only a flag.
   */
  player_stats: { rank: Numeric; placed?: Numeric; player_kills?: Numeric; pinata_kills?: Numeric };
  payout_result: {
    ranked_fp_result?: boolean;
    ranked_fp?: { quantity: Numeric };
    xp_payout?: { result: boolean; xp_amount?: Numeric };
    ranked_items?: { result: boolean; name?: string; image?: string; attack?: Numeric; defense?: Numeric };
    lootchests?: { result: boolean; name?: string; image?: string; quantity?: Numeric };
  };
}

const match = screen('battle_royale_game_view', 'BattleRoyaleGameView');

/**
 * The first button depends on rank and match. Ranks 1 and 2 get the leaderboard, and so does a
 * player whose match has no `battle_royale_engine`. From rank 3 on, a player whose match still has
 * one can watch, which closes the card without leaving.
 */
export const matchOver: InlineCard<MatchResult> = {
  // The lobby may open behind the card.
  stays: true,
  ...prizeCard(({ player_stats, payout_result }) => {
    // `prizeCard` calls this function from `vars` and again from `drawn`, so it must only read and
    // change nothing.
    const { placed, player_kills, pinata_kills } = player_stats;
    const rank = numberIn(player_stats.rank);
    // The winner counts as placed even with `placed: 0`. Rank 2 with `placed: '1'` gets the title
    // for placed players and the crest 2; rank 3 without `placed` gets the defeat title on an
    // ordinary card.
    const hasPlaced = rank === 1 || flagIn(placed);
    const place = `${rank}${OrrinMobile.getOrdinalSuffix(rank)}`;
    return {
      title: ZEPLanguage.fetch(`battle_royale_game_over.${rank === 1 ? 'winner' : hasPlaced ? 'placed' : 'defeat'}`),
      is_ordinary: !hasPlaced,
      winner: rank === 1 ? ownPicture() : undefined,
      omit_rays: true,
      crest: hasPlaced && rank > 1 ? rank : undefined,
      msg: rank ? ZEPLanguage.fetch('battle_royale_game_over.you_placed').replace('%s', place) : undefined,
      facts: [
        { value: player_kills ?? 0, name: ZEPLanguage.fetch('battle_royale_game_over.kills') },
        { value: pinata_kills ?? 0, name: ZEPLanguage.fetch('battle_royale_game_over.pinatas') },
      ],
      gains: gainsIn(payout_result),
      prizes: prizesIn(payout_result),
      buttons: [
        rank <= 2 || !match().battle_royale_engine
          ? { title: ZEPLanguage.fetch('battle_royale_game_over.leaderboard'), class: 'frost bb-br-leaderboard' }
          : { title: ZEPLanguage.fetch('battle_royale_game_over.watch'), class: 'frost bb_close_inline_card' },
        { title: ZEPLanguage.fetch('battle_royale_game_over.next'), class: 'ember bb-br-leave-game' },
      ],
    };
  }),
  taps: {
    '.bb-br-leave-game': leaveMatch,
    '.bb-br-leaderboard'(host) {
      // The lobby opens on this page next time.
      battleRoyale().page_override = 'leaderboard';
      // The page is set before this call, because the lobby may open while the match is being
      // left.
      leaveMatch(host);
    },
  },
};

const ownPicture = (): string => pictureOf({ u_id: player().get('u_id') ?? '', src: player().get('src') });

/** Leaves the match, which then closes the card. */
export function leaveMatch(host: InlineCardView): void {
  // The arrow function calls `dismissCard` without an argument, so the dismissal isn't silent: the
  // event is sent and the context can revert.
  match().leaveGame(host.framework.newCallback({ fn: () => host.dismissCard(), scope: host, args: [] }));
}

function gainsIn({ ranked_fp_result, ranked_fp, xp_payout }: MatchResult['payout_result']) {
  // The flag for favor lies beside its record, the one for xp inside. With a false flag and a
  // quantity of 25 the value is false, and no amount is shown.
  const favor = flagIn(ranked_fp_result) && ranked_fp?.quantity;
  const xp = xp_payout && flagIn(xp_payout.result) && xp_payout.xp_amount;
  return gainsOf(['favor', favor, ZEPLanguage.fetch('global.credit')], ['other', xp, ZEPLanguage.fetch('header.xp')]);
}

/**
 * Puts the item before the chest and returns an empty list if neither was won. A missing picture
 * becomes an empty string.
 */
function prizesIn({ ranked_items: item, lootchests: chest }: MatchResult['payout_result']): Prize[] {
  return [
    ...(item && flagIn(item.result)
      ? [{ src: item.image ?? '', name: item.name, att: item.attack, def: item.defense }]
      : []),
    ...(chest && flagIn(chest.result) ? [{ src: chest.image ?? '', name: chest.name, qty: chest.quantity }] : []),
  ];
}
