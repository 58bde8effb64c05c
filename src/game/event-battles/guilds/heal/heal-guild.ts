import { OrrinMobile } from '../../../application';
import { ZEPLanguage } from '../../../plugins';
import { handleAnswer } from '../../../views/transactions';
import type { ViewEvent, ZEPView } from '../../../views/zep-view';
import type { GuildFight } from '../../answers';
import { acceptedResponse } from '../../family/accepted-response';
import { explainRefusal } from '../refusals';

/** Heals the guild for war tokens and updates the header. Returns false if nothing was sent. */
export async function healGuild(
  view: ZEPView,
  tap: ViewEvent,
  show: (fight: GuildFight) => void = () => {},
): Promise<boolean> {
  const { framework } = view;
  const isPresent = view.trackPresence();
  const answer = await view.buy(tap, 'do_heal_faction_war/', { can_queue: false });
  const fight = answer?.response;
  if (fight?.header) framework.notify('wars_header_change', 'faction_wars', fight.header);
  handleAnswer(answer, isPresent(), {
    expects: acceptedResponse,
    draw: show,
    refused: (msg = ZEPLanguage.fetch('faction_wars.unable_to_heal')) => {
      const code = Number.parseInt(String(fight?.er_code), 10);
      explainRefusal(code, { ...fight, txn: false, msg });
    },
    refresh: () => framework.notify('wars_header_change', 'faction_wars', {}),
  });
  if (answer) OrrinMobile.logAnalyticsEvent('war', { action: 'heal' });
  return answer !== undefined;
}
