import $ from 'jquery';
import type { Path, TextKey } from '../../../framework/names';
import { enterContext, OrrinMobile } from '../../application';
import { secondsFromNow } from '../../application/formatting/clock';
import { alerts, footer, screen } from '../../application/navigation/screens';
import { ABOVE_CARDS, loadInto, showCountdown, showToast } from '../../shell';
import { askInBackground } from '../../views/requests';
import { flagIn, type Numeric, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { pathOf } from '../paths';
import type { BoostsAnswer } from './answers';
import { BOOST_KINDS, type BoostKind, KINDS, type Refill, typeOf } from './kinds';
import { sectionsOf } from './received';

type ClanBoostPath = Extract<Path, `request_boost/${string}` | 'send_attack_boost/'>;

const targets = screen('boost_targets_view', 'BoostTargetsView');

/** A window over any screen, with one tab for sending boosts and one for using them. */
@view<BoostView>({
  events: {
    'click .alert-close': 'close',
    'click #send_boosts, .boost_type_change': 'sendBoosts',
    'click #use_boosts': 'useBoosts',
    'click .bb_request_energy, .bb_request_stamina': 'requestBoost',
    'click .bb_send_energy, .bb_send_stamina': 'chooseTargets',
    'click .bb_send_attacks': 'sendAttack',
    'click .bb_use_boost': 'useBoost',
    'click .bb_view_pending': 'viewPending',
    'click .bb_invite_friends': 'goToClan',
  },
})
export class BoostView extends ZEPView {
  /** The tab that was open last. */
  private tab: 'send' | 'use' = 'send';

  override render(tab = this.tab): void {
    this.tab = tab;
    if (!this.el.isConnected) {
      this.setElement($(this.markup('social_modal_container_template', 'boosts')).appendTo('#mobile_wrapper'));
    }
    this.$('.tabs > a').removeClass('chosen').filter(`#${tab}_boosts`).addClass('chosen');
    if (tab === 'send') this.renderSendContent();
    else loadInto(this, '#boosts_content', 'load_boost_requests/', (answer) => this.renderUseContent(answer));
    enterContext(this, 'modal', 'boosts_modal_view');
  }

  close(): void {
    this.$el.remove();
    OrrinMobile.revertContext('boosts_modal_view');
  }

  sendBoosts(): void {
    this.render('send');
  }

  useBoosts(): void {
    this.render('use');
  }

  viewPending(): void {
    this.close();
    alerts().render('boost');
  }

  goToClan(): void {
    this.close();
    footer().navClan();
  }

  // --- sending

  chooseTargets({ currentTarget }: ViewEvent): void {
    targets().render(currentTarget.dataset.kind as Refill);
  }

  /** Asks the clan for a boost. */
  requestBoost(tap: ViewEvent): void {
    const path = `request_boost/${typeOf(tap.currentTarget.dataset.kind as Refill)}` as const;
    this.sendToClan(tap, path, ['boosts.requested', 'boosts.boost_requested', 'boosts.not_requested']);
  }

  /** Offers a Berserker Boost to the whole clan. */
  sendAttack(tap: ViewEvent): void {
    this.sendToClan(tap, 'send_attack_boost/', ['boosts.offered', 'boosts.offer_sent', 'boosts.offer_failed']);
  }

  // --- using

  useBoost(tap: ViewEvent): void {
    const { type, from } = tap.currentTarget.dataset;
    const path = pathOf('use_boost', type, from);
    if (!path) return;
    this.transact(tap, path, {
      expects: ({ txn, result }) => flagIn(txn ?? result),
      refused: (msg, { value }) => showToast('failure', msg || value || this.getText('panel.refused'), ABOVE_CARDS),
      draw: (_yes, answer) => {
        showToast('success', this.getText(`boosts.${kindOf(answer.type ?? type)}_used`), ABOVE_CARDS);
        this.getBoostData();
      },
      refresh: () => this.getBoostData(),
    });
  }

  // --- drawing

  private renderSendContent(): void {
    const kinds = BOOST_KINDS.map((kind) => ({
      kind,
      ...KINDS[kind],
      src: this.getImage(KINDS[kind].picture),
      title: this.getText(`boosts.${kind}_boosts`),
      desc: this.getText(`boosts.${kind}_desc`),
      ask: kind !== 'attack',
    }));
    this.$('#boosts_content').html(this.markup('boost_send_template', 'boosts', { kinds }));
    this.refreshCounts();
  }

  private getBoostData(): void {
    this.refreshFrom('load_boost_requests/', (answer) => {
      if (this.tab === 'use') this.renderUseContent(answer);
    });
  }

  private renderUseContent(answer: BoostsAnswer): void {
    this.$('#boosts_content').html(this.markup('boost_use_template', 'boosts', { kinds: sectionsOf(this, answer) }));
    for (const kind of BOOST_KINDS) {
      const left = numberIn(answer[KINDS[kind].cooldown]);
      const refresh = () => this.getBoostData();
      if (left > 0) showCountdown(this, `#${kind}_timer_element`, secondsFromNow(left), { refresh });
    }
    this.refreshCounts();
  }

  /** Enables the buttons for requests and offers that are allowed now. */
  private async refreshCounts(): Promise<void> {
    const counts = await askInBackground('get_boost_count/', { dont_track: true });
    if (!counts) return;
    this.$('.bb_view_pending').toggleClass('hide', numberIn(counts.boosts) <= 0);
    for (const kind of BOOST_KINDS) {
      const { button, allowed } = KINDS[kind];
      this.$(`.${button}`).prop('disabled', !flagIn(counts[allowed]));
    }
  }

  /** Sends a request or an offer to the clan. The button then stays disabled and says that it was sent. */
  private sendToClan(
    tap: ViewEvent,
    path: ClanBoostPath,
    [done, success, failure]: [done: TextKey, success: TextKey, failure: TextKey],
  ): void {
    this.transact(tap, path, {
      expects: ({ txn }) => flagIn(txn),
      refused: (msg) => showToast('failure', msg ?? this.getText(failure), ABOVE_CARDS),
      draw: () => {
        showToast('success', this.getText(success), ABOVE_CARDS);
        const button = $(tap.currentTarget)
          .prop('disabled', true)
          .text(` ${this.getText(done)}`);
        $('<i class="icon-check"></i>').prependTo(button);
      },
      refresh: () => this.refreshCounts(),
    });
  }
}

/** Returns the kind for the server's number. Berserker Boosts have none. */
function kindOf(type?: Numeric): BoostKind {
  if (!numberIn(type)) return 'attack';
  return numberIn(type) === numberIn(typeOf('stamina')) ? 'stamina' : 'energy';
}
