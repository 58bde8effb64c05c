import type { Markup, TemplateId } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { screen } from '../../application/navigation/screens';
import { BottomPanelView, safeMarkup, showRefusal } from '../../shell';
import type { BottomPanelOptions } from '../../shell/panels/bottom-panel-view';
import { askInBackground } from '../../views/requests';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { BlacklistResult, BlacklistTerms, Defence } from './answers';
import { pairWith } from './pair-with';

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
  /** Whom the panel is about: a profile, or the row of a list. */
  modal_view?: { model: Opponent };
}

type Payment = `${'do_ambush_target' | 'do_bounty_trap_target' | 'add_player_to_blacklist'}/${string}`;
type Terms = `${'do_ambush_target' | 'do_bounty_trap_target' | 'get_blacklist_modal_info'}/${string}`;
/** Each answer brings some of it. */
type Said = NonNullable<(Defence & BlacklistTerms & BlacklistResult)['response']>;

const agreed = ({ response }: { response?: Said }) => flagIn(response?.txn) && response;

const rivals = screen('rivals_list_view', 'RivalsListView');

/** Sets something against another player. Each way first tells its terms, and then asks for a second tap. */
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
  /** Loads the price again after a lost answer: the server may have charged the player, and the next one costs more. */
  private renewTerms = (): unknown => undefined;

  override postInit({ modal_view, ...options }: PanelOptions): void {
    super.postInit(options);
    if (modal_view) this.opponent = modal_view.model;
  }

  override render(marks: { blacklist_enabled?: boolean; blacklisted?: boolean }): void {
    // The panel still knows the terms for the last opponent.
    this.renewTerms = () => undefined;
    this.drawContent(this.markup('defense_panel_template', ['defense_panel', 'panel'], { ...marks }));
  }

  // --- a counter attack

  ambushPlayer(): void {
    this.askTerms(`do_ambush_target/${this.target}/0`, this.offer('bb_ambush_confirm'));
  }

  /** The next one is offered at once, at its own price. */
  confirmAmbushPlayer(tap: ViewEvent): void {
    const path = `do_ambush_target/${this.target}` as const;
    this.pay(tap, `${path}/1`, async ({ msg }) => {
      this.say(msg);
      this.fillButtons('');
      const isPresent = this.trackPresence();
      const next = await askInBackground(`${path}/0`);
      if (!isPresent()) return;
      const { formatNumber, commaSplitNumber } = OrrinMobile;
      const price = String(next?.response?.cost ?? '').replaceAll(',', '');
      const cost = commaSplitNumber(formatNumber(price));
      this.show('defense_panel_confirm_button_again_template', { cost });
    });
  }

  // --- a trap

  bountyTrapPlayer(): void {
    this.askTerms(`do_bounty_trap_target/${this.target}/0`, this.offer('bb_bounty_confirm'));
  }

  confirmBountyTrapPlayer(tap: ViewEvent): void {
    this.pay(tap, `do_bounty_trap_target/${this.target}/1`, ({ msg }) => {
      this.say(msg);
      this.fillButtons('');
    });
  }

  // --- the blacklist

  getBlacklistPanel(): void {
    this.askTerms(
      `get_blacklist_modal_info/${pairWith(this.target)}`,
      ({ blacklist_help_text, can_attempt_blacklist, button_text, time_remaining }) =>
        this.show('defense_panel_confirm_button_template', {
          ...button_text,
          id: flagIn(can_attempt_blacklist) ? 'bb_blacklist_confirm' : '',
          help_text: blacklist_help_text,
          time_remaining,
        }),
    );
  }

  addToBlacklist(tap: ViewEvent): void {
    this.pay(tap, `add_player_to_blacklist/${pairWith(this.target)}`, ({ add_to_bl_results, view_blacklist }) => {
      const message_html = safeMarkup(add_to_bl_results?.message);
      this.show('blacklist_add_response_template', { ...add_to_bl_results, message_html, view_blacklist });
      // Who comes back to the row finds nobody to attack there.
      if (flagIn(add_to_bl_results?.can_blacklist_user)) this.opponent?.set?.({ blacklisted: true, act: false });
    });
  }

  viewBlacklist(): void {
    this.close();
    rivals().loadBlacklist();
  }

  // --- what the server says

  private get target(): unknown {
    return this.opponent?.get('u_id');
  }

  private askTerms(path: Terms, accept: (said: Said) => void): void {
    this.renewTerms = () => this.refreshFrom(path, accept, agreed);
    this.ask(path, accept, { expects: agreed, refused: this.refuse });
  }

  private pay(tap: ViewEvent, path: Payment, accept: (said: Said) => void): void {
    this.transact(tap, path, {
      expects: agreed,
      draw: (said) => {
        // There is nothing left to cancel.
        this.$('#profile_defense_cancel_button_text').text(this.getText('card.cont'));
        accept(said);
      },
      refused: this.refuse,
      refresh: () => this.renewTerms(),
    });
  }

  /** In place of the buttons, so that there are no terms to renew. */
  private refuse = (reason?: string): void => {
    this.renewTerms = () => undefined;
    if (reason) {
      this.say('');
      this.fillButtons(safeMarkup(reason));
    } else {
      this.close();
      showRefusal();
    }
  };

  private offer(id: string): (terms: Said) => void {
    return ({ msg }) => {
      this.say(msg);
      this.show('defense_panel_confirm_button_template', { id });
    };
  }

  private say(msg?: string): void {
    this.$('#defense_panel_button_msg').html(safeMarkup(msg));
  }

  private show(template: TemplateId, vars: object): void {
    this.fillButtons(this.markup(template, 'defense_panel', vars));
  }

  private fillButtons(markup: Markup | ''): void {
    this.$('#defense_panel_button_contents').html(markup);
  }
}
