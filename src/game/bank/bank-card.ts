/*
 * Defines the bank's inline card: the answer to `load_bank_info` goes to the bank view, which the
 * card then shows. Merging `BankCards` into the table's interface makes the key known there, while
 * the definition itself is exported separately.
 */
import type { NoData } from '../../framework/events';
import { screen } from '../application/navigation/screens';
import type { InlineCard } from '../cards/card';
import { cardFromAnswer } from '../cards/card-from-answer';
import { viewCard } from '../cards/frames';
import type { CardDefinitions } from '../cards/table';
import { ZEPLanguage } from '../plugins';
import type { BankInfo } from './answers';
import type { BankView } from './bank-view';

declare module '../cards/table' {
  interface InlineCards extends BankCards {}
}
export interface BankCards {
  bank: NoData;
}

const bank = screen('bank_view', 'BankView');

const bankCard: InlineCard<BankInfo> = {
  ...viewCard(showBalances, () => ({ title: ZEPLanguage.fetch('bank.title') })),
  context: 'bank_modal_view',
};

function showBalances(info: BankInfo): BankView {
  // Looked up when the card is shown, not when this module loads.
  const view = bank();
  view.render(info);
  return view;
}

export const bankCards: CardDefinitions<BankCards> = { bank: cardFromAnswer('load_bank_info', bankCard) };
