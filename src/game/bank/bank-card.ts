import type { NoData } from '../../framework/events';
import { screen } from '../application/navigation/screens';
import { asking } from '../cards/asking';
import type { InlineCard } from '../cards/card';
import { holding } from '../cards/frames';
import type { Family } from '../cards/table';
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
  ...holding(showBalances, () => ({ title: ZEPLanguage.fetch('bank.title') })),
  context: 'bank_modal_view',
};

function showBalances(info: BankInfo): BankView {
  const view = bank();
  view.render(info);
  return view;
}

export const bankCards: Family<BankCards> = { bank: asking('load_bank_info', bankCard) };
