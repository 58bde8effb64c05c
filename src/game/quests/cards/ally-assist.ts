import { chat } from '../../application/navigation/screens';
import type { Frame } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import type { CardDefinitions } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import { callChieftains, faceOf, openPanel, showPlayer } from '../../shell';
import type { SentBoosts } from '../../social/answers';
import { messageIn } from '../../views/refusals';
import { flagIn } from '../../views/server-values';
import { closeIfLost, handleAnswer } from '../../views/transactions';
import type { ViewEvent } from '../../views/zep-view';
import type { Ally } from '../answers';

export interface AssistCards {
  /** Shows the ally who has helped with a quest. */
  outbreak_assist: Ally;
  /** Shown if no ally has helped, but one could. */
  outbreak_no_assist: undefined;
}

const text = (key: 'assist_title' | 'no_assist_title' | 'message' | 'boost' | 'find_ally') =>
  ZEPLanguage.fetch(`quest_response.${key}`);

export const allyAssist: CardDefinitions<AssistCards> = {
  outbreak_assist: {
    template: 'generic_modal_template',
    screen: 'inline_card_outbreak_assist',
    vars: (ally, host): Frame => ({
      title: text('assist_title'),
      content_html: host.markup('quest_ally_assist_modal_template', 'quest_response', { ...ally, ...faceOf(ally) }),
      buttons: [
        { title: text('message'), class: 'frost', id: 'quest_send_message' },
        { title: text('boost'), class: 'moss', id: 'quest_send_stamina_boost', icon: 'icon-stamina' },
      ],
    }),
    taps: {
      '#quest_assist_profile': (host, _tap, { u_id }) => {
        host.dismissCard();
        showPlayer(u_id);
      },
      '#quest_send_message': (host, _tap, ally) => {
        host.dismissCard();
        chat().renderPrivateMessageComposer(ally);
      },
      '#quest_send_stamina_boost': sendBoost,
    },
  },
  outbreak_no_assist: {
    template: 'generic_modal_template',
    screen: 'inline_card_no_assist',
    vars: (_, host): Frame => ({
      title: text('no_assist_title'),
      content_html: host.markup('quest_ally_no_assist_modal_template', 'quest_response'),
      buttons: [{ title: text('find_ally'), class: 'ember', id: 'quest_publish_contracts' }],
    }),
    taps: { '#quest_publish_contracts': callChieftains },
  },
};

async function sendBoost(host: InlineCardView, tap: ViewEvent, { u_id, name: alias }: Ally): Promise<void> {
  const path = `send_boosts/${host.framework.config('boosts_settings').stamina_type}` as const;
  const showBoostResult = (txn: boolean, msg?: string) => {
    host.dismissCard();
    openPanel('news_panel_view', 'NewsPanelView', (panel) =>
      panel[txn ? 'renderSuccess' : 'renderFailure']('boost', { alias, txn, msg }),
    );
  };
  const isPresent = host.trackPresence();
  const answer = await host.buy(tap, path, { data: { target_ids: [u_id] } });
  handleAnswer(answer && { txn: !isRefused(answer), sent: answer.sent, msg: messageIn(answer) }, isPresent(), {
    draw: () => showBoostResult(true, ZEPLanguage.fetch('quest_response.boost_sent')),
    refused(msg, { sent }) {
      // `sent` has a message for each ally. Here there is only one.
      const [reason = msg] = Object.values(sent ?? {}).slice(-1);
      showBoostResult(false, reason);
    },
    refresh: closeIfLost(host, () => host.dismissCard()),
  });
}

/** Returns whether `txn` is a clear no. If there is a response, only its `txn` counts. */
const isRefused = ({ response, ...answer }: SentBoosts): boolean => flagIn((response ?? answer).txn) === false;
