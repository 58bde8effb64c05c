import $ from 'jquery';
import { player } from '../../../application';
import { secondsFromNow } from '../../../application/formatting/clock';
import { callChieftains, faceOf, openPanel, shareLink, showCountdown } from '../../../shell';
import { isTruthy, listOf, numberIn } from '../../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import type { ContractSlot, Contracts } from '../../answers';

/** The Elite Chieftains: friends who support the player for some days. */
@view<ProfileContractsView>({
  events: {
    'click .bb_toggle_contract_status': 'toggleContractStatus',
    'click #profile_publish_contracts': 'publishContracts',
    'click #profile_share_contracts': 'shareRecruitLink',
  },
})
export class ProfileContractsView extends ZEPView {
  /** End of each contract, by the timer's id. Answers to switching a place on or off lack the times. */
  private readonly endTimes = new Map<string, number>();
  /** Number of places. Answers to switching a place on or off lack it, too. */
  private size: Contracts['size'];

  override render(contracts: Contracts): void {
    this.setElement($('#profile_contracts').html(this.markup('profile_contracts_template', 'profile')));
    this.endTimes.clear();
    this.size = undefined;
    this.updateContracts(contracts);
  }

  toggleContractStatus({ currentTarget }: ViewEvent): void {
    const { uid = '', position = '', status } = currentTarget.dataset;
    const options = { toggle: (tap: ViewEvent) => this.toggle(tap, position) };
    const isOff = status !== 'enabled';
    openPanel('toggle_contract_panel_view', 'ToggleContractPanel', (panel) => panel.render(uid, isOff), { options });
  }

  private async toggle(tap: ViewEvent, position: string): Promise<void> {
    const refresh = () =>
      void this.refreshFrom('load_profile_view/profile', ({ profile }) => {
        if (profile?.contracts) this.updateContracts(profile.contracts);
      });
    const data = await this.transact(tap, `do_toggle_contract/${position}`, { expects: 'data', refresh });
    if (data) this.updateContracts({ data });
  }

  publishContracts(tap: ViewEvent): void {
    callChieftains(this, tap);
  }

  shareRecruitLink(): void {
    shareLink('recruit', `profile/recruit/${player().get('user_id')}/`);
  }

  private updateContracts({ size = this.size, data }: Contracts): void {
    this.size = size;
    const slots = listOf(data).map((slot) => ({
      ...slot,
      ...faceOf(slot),
      timer: isTruthy(slot.timer),
      toggle: isTruthy(slot.toggle),
      disabled: isTruthy(slot.disabled),
    }));
    const markup = this.markup('profile_contracts_content_template', 'profile', { slots });
    this.$('#profile_contracts_inner_content').html(markup);
    const { filled = slots.filter(({ timer }) => timer).length, total = slots.length } = size ?? {};
    this.$('#profile_contracts_count').text(`${filled}/${total}`);
    this.initalizeContractTimers(slots);
  }

  /** Starts the countdowns. Those that are already running keep their end. */
  private initalizeContractTimers(slots: ContractSlot[]): void {
    const tiles = this.$('.contract');
    for (const [place, { r_id, timer, time }] of slots.entries()) {
      if (!timer) continue;
      const identifier = `profile_contract_timer_${r_id}`;
      const due = this.endTimes.get(identifier) ?? secondsFromNow(numberIn(time));
      this.endTimes.set(identifier, due);
      showCountdown(this, tiles.eq(place).find('p > b'), due, { identifier });
    }
  }
}
