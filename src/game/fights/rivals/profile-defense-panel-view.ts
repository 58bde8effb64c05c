import type { Markup, TemplateId } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { screen } from '../../application/navigation/screens';
import { BottomPanelView, safeMarkup, showRefusal } from '../../shell';
import type { BottomPanelOptions } from '../../shell/panels/bottom-panel-view';
import { askInBackground } from '../../views/requests';
import { flagIn } from '../../views/server-values';
import { closeIfLost } from '../../views/transactions';
import { type ViewEvent, view } from '../../views/zep-view';
import type { BlacklistResult, BlacklistTerms, DefenceAnswer } from './answers';
import { withOwnId } from './with-own-id';

declare module '../../../framework/names' {
  interface ViewKeys {
    profile_defense_panel_view: 'ProfileDefensePanelView';
  }
}

interface Opponent {
  get(field: 'u_id'): unknown;
  set?(marks: { blacklisted: boolean; act: boolean }): unknown;
}

interface PanelOptions extends BottomPanelOptions {
  /** The profile or list row of the player whom the defence is for. */
  modal_view?: { model: Opponent };
}

type Payment = `${'do_ambush_target' | 'do_bounty_trap_target' | 'add_player_to_blacklist'}/${string}`;
type Terms = `${'do_ambush_target' | 'do_bounty_trap_target' | 'get_blacklist_modal_info'}/${string}`;
/** All fields of the panel's responses. Each response has only some of them. */
type ResponseData = NonNullable<(DefenceAnswer & BlacklistTerms & BlacklistResult)['response']>;

const acceptedResponse = ({ response }: { response?: ResponseData }) => flagIn(response?.txn) && response;

const rivals = screen('rivals_list_view', 'RivalsListView');

/** Panel for defences against another player. Each one first shows its terms and then needs a second tap. */
@view<ProfileDefensePanelView>({
  events: {
    'click #bb_counter_attack': 'ambushPlayer',
    'click #bb_ambush_confirm': 'confirmAmbushPlayer',
    'click #bb_bounty_trap': 'bountyTrapPlayer',
    'click #bb_bounty_confirm': 'confirmBountyTrapPlayer',
    'click #bb_blacklist': 'getBlacklistPanel',
    'click #bb_blacklist_confirm': 'addToBlacklist',
    'click #bb_view_blacklist': 'viewBlacklist',
  },
})
export class ProfileDefensePanelView extends BottomPanelView {
  private opponent?: Opponent;

  override postInit({ modal_view, ...options }: PanelOptions): void {
    super.postInit(options);
    if (modal_view) this.opponent = modal_view.model;
  }

  override render(marks: { blacklist_enabled?: boolean; blacklisted?: boolean }): void {
    this.drawContent(this.markup('defense_panel_template', ['defense_panel', 'panel'], { ...marks }));
  }

  // --- a counter attack

  ambushPlayer(): void {
    this.requestTerms(`do_ambush_target/${this.target}/0`, this.showTermsWith('bb_ambush_confirm'));
  }

  /** Sets a counter attack, and then offers another one at its own price. */
  confirmAmbushPlayer(tap: ViewEvent): void {
    const path = `do_ambush_target/${this.target}` as const;
    this.pay(tap, `${path}/1`, async ({ msg }) => {
      this.showMessage(msg);
      this.setButtons('');
      const isPresent = this.trackPresence();
      const next = await askInBackground(`${path}/0`);
      if (!isPresent()) return;
      const { formatNumber, commaSplitNumber } = OrrinMobile;
      const price = String(next?.response?.cost ?? '').replaceAll(',', '');
      const cost = commaSplitNumber(formatNumber(price));
      this.showTemplate('defense_panel_confirm_button_again_template', { cost });
    });
  }

  // --- a trap

  bountyTrapPlayer(): void {
    this.requestTerms(`do_bounty_trap_target/${this.target}/0`, this.showTermsWith('bb_bounty_confirm'));
  }

  confirmBountyTrapPlayer(tap: ViewEvent): void {
    this.pay(tap, `do_bounty_trap_target/${this.target}/1`, ({ msg }) => {
      this.showMessage(msg);
      this.setButtons('');
    });
  }

  // --- the blacklist

  getBlacklistPanel(): void {
    this.requestTerms(
      `get_blacklist_modal_info/${withOwnId(this.target)}`,
      ({ blacklist_help_text, can_attempt_blacklist, button_text, time_remaining }) =>
        this.showTemplate('defense_panel_confirm_button_template', {
          ...button_text,
          id: flagIn(can_attempt_blacklist) ? 'bb_blacklist_confirm' : '',
          help_text: blacklist_help_text,
          time_remaining,
        }),
    );
  }

  addToBlacklist(tap: ViewEvent): void {
    this.pay(tap, `add_player_to_blacklist/${withOwnId(this.target)}`, ({ add_to_bl_results, view_blacklist }) => {
      const message_html = safeMarkup(add_to_bl_results?.message);
      this.showTemplate('blacklist_add_response_template', { ...add_to_bl_results, message_html, view_blacklist });
      // Blacklisted players can't be attacked. Update their row.
      if (flagIn(add_to_bl_results?.can_blacklist_user)) this.opponent?.set?.({ blacklisted: true, act: false });
    });
  }

  viewBlacklist(): void {
    this.close();
    rivals().loadBlacklist();
  }

  // --- requests

  private get target(): unknown {
    return this.opponent?.get('u_id');
  }

  private requestTerms(path: Terms, accept: (response: ResponseData) => void): void {
    this.ask(path, accept, { expects: acceptedResponse, refused: this.refuse });
  }

  private pay(tap: ViewEvent, path: Payment, accept: (response: ResponseData) => void): void {
    this.transact(tap, path, {
      expects: acceptedResponse,
      draw: (response) => {
        // There is nothing left to cancel, so the button only closes the panel.
        this.$('#profile_defense_cancel_button_text').text(this.getText('card.cont'));
        accept(response);
      },
      refused: this.refuse,
      // The server may have charged the player, and the next counter attack costs more.
      refresh: closeIfLost(this, () => this.close()),
    });
  }

  /** Shows a refusal in place of the buttons. */
  private refuse = (reason?: string): void => {
    if (reason) {
      this.showMessage('');
      this.setButtons(safeMarkup(reason));
    } else {
      this.close();
      showRefusal();
    }
  };

  private showTermsWith(id: string): (terms: ResponseData) => void {
    return ({ msg }) => {
      this.showMessage(msg);
      this.showTemplate('defense_panel_confirm_button_template', { id });
    };
  }

  private showMessage(msg?: string): void {
    this.$('#defense_panel_button_msg').html(safeMarkup(msg));
  }

  private showTemplate(template: TemplateId, vars: object): void {
    this.setButtons(this.markup(template, 'defense_panel', vars));
  }

  private setButtons(markup: Markup | ''): void {
    this.$('#defense_panel_button_contents').html(markup);
  }
}
