import type { NoData } from '../../framework/events';
import { enter } from '../application';
import { screen } from '../application/navigation/screens';
import { asking } from '../cards/asking';
import type { InlineCard } from '../cards/card';
import { holding } from '../cards/frames';
import type { Family } from '../cards/table';
import { ZEPLanguage } from '../plugins';
import type { BankInfo } from './answers';

declare module '../cards/table' {
  interface InlineCards extends BankCards {}
}
export interface BankCards {
  bank: NoData;
}

const bank = screen('bank_view', 'BankView');

const frame = holding<BankInfo>(bank, () => ({ title: ZEPLanguage.fetch('bank.title') }));
const bankCard: InlineCard<BankInfo> = {
  ...frame,
  drawn(host, info) {
    bank().render(info);
    frame.drawn?.(host, info);
    enter(host, 'modal', 'bank_modal_view');
  },
};

export const bankCards: Family<BankCards> = { bank: asking('load_bank_info', bankCard) };
