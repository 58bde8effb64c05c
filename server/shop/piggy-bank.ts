import type { PiggyBank } from '../../src/game/models/player-record';
import { answers, extendAnswers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { createPeriodStore, secondsLeftIn, WEEK } from '../world/clock';
import { whenPaid } from '../world/favor-points';
import { addToRecord, type Player } from '../world/player';
import { refusal } from '../world/refusal';

const CAPACITY = 50;
/** Share of the spent Favor Points that the piggy bank collects. */
const SHARE = 0.5;
const PICTURE = `${PICTURES}gold_piggy_bank.png`;

/** The piggy bank is emptied each week. */
const bankOf = createPeriodStore(WEEK, (_player: Player) => ({ saved: 0 }));

whenPaid((player, points) => {
  const bank = bankOf(player);
  bank.saved = Math.min(CAPACITY, bank.saved + SHARE * points);
});

const record = (player: Player) => ({ amount: Math.floor(bankOf(player).saved), max: CAPACITY, icon_image: PICTURE });
addToRecord((player) => ({ piggy_bank: record(player) }));

const fullRecord = (player: Player): PiggyBank => ({
  ...record(player),
  'bank-image': PICTURE,
  e_ts: secondsLeftIn(WEEK),
});

export const piggyBank = [
  extendAnswers({ 'load_offers_new/': ({ player }) => ({ piggy_bank: fullRecord(player) }) }),
  answers({
    get_piggy_bank: ({ player }) => fullRecord(player),
    'break_piggy_bank/': ({ player }) => {
      const bank = bankOf(player);
      if (bank.saved < CAPACITY) return refusal("Your piggy bank isn't full yet. It gives you a hurt look.");
      player.favorPoints += CAPACITY;
      bank.saved = 0;
      return { txn: true, amount_redeemed: CAPACITY, bank_completed_image: PICTURE, ...fullRecord(player) };
    },
  }),
].flat();
