import { OrrinMobile } from '../../application';
import { fights, inlineCard, screen } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { amount, gain } from '../../shell';
import type { RequestResult } from '../../views/refusals';
import { type Numeric, numberIn } from '../../views/server-values';
import { closeIfLost } from '../../views/transactions';
import type { ViewEvent, ZEPView } from '../../views/zep-view';
import type { InlineCard } from '../card';
import type { Frame } from '../frames';
import type { InlineCardView } from '../inline-card-view';
import type { BountyTerms } from './answers';

/** The target of a bounty, with the price from the server. */
export interface Bounty {
  profile: { u_id?: Numeric; name?: string };
  response: BountyTerms;
  /** Set if the player came from the chat, which then stays open. */
  src?: 'chat';
}

/** Loads the price of a bounty on a player, and opens the card that confirms it. */
export function openBountyCard(view: ZEPView, profile: Bounty['profile']): Promise<void> {
  const isChatting = OrrinMobile.isCurrentContext('chat_view') || OrrinMobile.isCurrentContext('msg_view');
  const labelIn = ({ response }: { response?: BountyTerms }) => response?.bounty_list_label;
  const show = (label: unknown, { response }: { response?: BountyTerms }) =>
    inlineCard().render(
      'bounty_confirm',
      { profile, response: { ...response, bounty_list_label: `${label}` }, src: isChatting ? 'chat' : undefined },
      true,
    );
  return view.ask(`do_add_to_hitlist_target/${profile.u_id}/0`, show, { expects: labelIn });
}

const responsePanel = screen('profile_response_panel_view', 'ProfileResponsePanelView');

export const confirmBounty: InlineCard<Bounty> = {
  template: 'generic_modal_template',
  vars({ profile, response }, host): Frame {
    const { bounty_list_label: list = '', stamina = 0, war_pts, cost = '' } = response;
    const paid = [gain('stamina', -numberIn(stamina), ZEPLanguage.fetch('header.stamina'))];
    if (war_pts && numberIn(war_pts) > 0)
      paid.push(gain('other', war_pts, ZEPLanguage.fetch('inline_card.war_points')));
    return {
      title: `${ZEPLanguage.fetch('inline_card.add_to')} ${list}`,
      content_html: host.markup('inline_card_bounty_confirm_template', 'inline_card', {
        ...response,
        list: list.toLowerCase(),
        name: profile.name,
        paid,
        price: amount('coin', OrrinMobile.commaSplitNumber(cost)),
      }),
      buttons: [
        {
          title: `${ZEPLanguage.fetch('inline_card.view')} ${list}`,
          class: 'frost bb_redirect_to_hitlist',
        },
        { title: ZEPLanguage.fetch('inline_card.confirm'), class: 'ember bb_place_hit' },
      ],
    };
  },
  taps: { '.bb_place_hit': placeBounty, '.bb_redirect_to_hitlist': showBounties },
};

function placeBounty(host: InlineCardView, tap: ViewEvent, { profile, src }: Bounty): void {
  const finish = (result: RequestResult) => {
    // Dismissed silently, so that the chat stays open.
    host.dismissCard(src === 'chat');
    responsePanel().renderFooter(result);
  };
  host.transact(tap, `do_add_to_hitlist_target/${profile.u_id}/1`, {
    draw: (answer) => finish(answer.response ?? answer),
    refused: (msg = ZEPLanguage.fetch('panel.refused')) => finish({ txn: false, msg }),
    refresh: closeIfLost(host, () => host.dismissCard(src === 'chat')),
  });
}

function showBounties(host: InlineCardView): void {
  host.dismissCard();
  fights().showHitlist();
}
