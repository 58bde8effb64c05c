import type { Answers } from '../../framework/names';
import { showRefusal } from '../shell';
import type { Numeric } from '../views/server-values';
import type { ViewEvent, ZEPView } from '../views/zep-view';
import type { SentBoosts } from './answers';
import { transactInRow } from './transact-in-row';

type Sent = Answers[`send_boosts/${string}`];

/** Returns why no player got a boost. If there are several reasons, the last one counts. */
export const reasonIn = ({ sent }: SentBoosts): string | undefined => Object.values(sent ?? {}).at(-1) || undefined;

/** Sends boosts of one type: 1 for energy, 2 for stamina. The buttons of the tapped row wait for the answer. */
export function sendBoosts(
  view: ZEPView,
  tap: ViewEvent,
  kind: Numeric,
  target_ids: readonly Numeric[],
  {
    draw,
    refused = showRefusal,
    refresh,
  }: { draw(answer: Sent): void; refused?(reason: string): void; refresh(isLost: boolean): unknown },
): Promise<void> {
  return transactInRow(view, tap, `send_boosts/${kind}`, {
    data: { target_ids },
    draw,
    refresh,
    refused: (msg, answer) => refused(reasonIn(answer) ?? msg ?? view.getText('boosts.not_sent')),
  });
}
