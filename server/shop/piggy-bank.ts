import type { PiggyBank } from '../../src/game/models/player-record';
import { answers, extendAnswers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { createPeriodStore, secondsLeftIn, WEEK } from '../world/clock';
import { whenPaid } from '../world/favor-points';
import { addToRecord, type Player } from '../world/player';
import { refusal } from '../world/refusal';

const MOST = 50;
/** Of the favor points that are spent. */
const SHARE = 0.5;
const PICTURE = `${PICTURES}gold_piggy_bank.png`;

/** Whoever doesn't fill it within the week begins anew. */
const bankOf = createPeriodStore(WEEK, (_player: Player) => ({ saved: 0 }));

whenPaid((player, points) => {
  const bank = bankOf(player);
  bank.saved = Math.min(MOST, bank.saved + SHARE * points);
});

const record = (player: Player) => ({ amount: Math.floor(bankOf(player).saved), max: MOST, icon_image: PICTURE });
addToRecord((player) => ({ piggy_bank: record(player) }));

const whole = (player: Player): PiggyBank => ({ ...record(player), 'bank-image': PICTURE, e_ts: secondsLeftIn(WEEK) });

export const piggyBank = [
  extendAnswers({ 'load_offers_new/': ({ player }) => ({ piggy_bank: whole(player) }) }),
  answers({
    get_piggy_bank: ({ player }) => whole(player),
    'break_piggy_bank/': ({ player }) => {
      const bank = bankOf(player);
      if (bank.saved < MOST) return refusal('It is not full yet. It looks at you reproachfully.');
      player.favorPoints += MOST;
      bank.saved = 0;
      return { txn: true, amount_redeemed: MOST, bank_completed_image: PICTURE, ...whole(player) };
    },
  }),
].flat();
