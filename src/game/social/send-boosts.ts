import type { Answers } from '../../framework/names';
import { showRefusal } from '../shell';
import type { Numeric } from '../views/server-values';
import type { ViewEvent, ZEPView } from '../views/zep-view';
import { act } from './act';
import type { SentBoosts } from './answers';

type Sent = Answers[`send_boosts/${string}`];

/** Why nobody got one. The last reason counts. */
export const reasonIn = ({ sent }: SentBoosts): string | undefined => Object.values(sent ?? {}).at(-1) || undefined;

/** Sends boosts of a kind, 1 for energy, 2 for stamina, or says why not. The tapped row waits. */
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
  return act(view, tap, `send_boosts/${kind}`, {
    data: { target_ids },
    draw,
    refresh,
    refused: (msg, answer) => refused(reasonIn(answer) ?? msg ?? view.getText('boosts.not_sent')),
  });
}
