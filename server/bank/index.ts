import type { BankAnswer } from '../../src/game/bank/answers';
import { answers } from '../answers';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';

/** Fee for deposits in percent. */
const FEE = 10;

export const bank = answers({
  load_bank_info: () => ({ deposit_fee: FEE }),
  'do_withdraw/': ({ player, text }) => ({ response: move(player, text('cash'), withdraw) }),
  'do_withdraw_all/': ({ player }) => ({ response: withdraw(player, player.bank) }),
  'do_deposit/': ({ player, text }) => ({ response: move(player, text('cash'), deposit) }),
  'do_deposit_all/': ({ player }) => ({ response: deposit(player, player.cash) }),
});

type Result = NonNullable<BankAnswer['response']>;

/** Matches amounts as players type them, such as "$1,200", "1 200" and "1200". */
const NUMBER = /^\s*\$?\s*(\d+|\d{1,3}([, ]\d{3})+)\s*$/;

const coins = (amount: number): string => `${amount.toLocaleString('en')} coin${amount === 1 ? '' : 's'}`;

const move = (player: Player, typed: string, act: typeof withdraw): Result =>
  NUMBER.test(typed) ? act(player, Number(typed.replace(/\D/g, ''))) : refusal('Enter a number, such as 1,200.');

function withdraw(player: Player, amount: number): Result {
  if (!amount) return refusal("There's nothing to withdraw.");
  if (amount > player.bank) return refusal(`You only have ${coins(player.bank)} in your hoard.`);
  player.bank -= amount;
  player.cash += amount;
  return { txn: true, msg: `You took ${coins(amount)}.` };
}

function deposit(player: Player, amount: number): Result {
  const kept = amount - Math.ceil((amount * FEE) / 100);
  if (kept <= 0) return refusal("That's too little to deposit.");
  if (amount > player.cash) return refusal(`You only have ${coins(player.cash)} with you.`);
  player.cash -= amount;
  player.bank += kept;
  return { txn: true, msg: `You put ${coins(kept)} into your hoard.` };
}
