import $ from 'jquery';
import { addLayer } from '../../application';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { HandAnswer } from './answers';
import type { MinigamePlayViewHighRoller } from './minigame-play-view-high-roller';

const NO_CHIPS = { title: 'minigame_highroller.no_chips_title', chips: true, again: false } as const;
const KINDS = {
  no_shots: NO_CHIPS,
  not_enough_shots: NO_CHIPS,
  out_of_time: { title: 'minigame_highroller.no_time_title', chips: false, again: true },
} as const;

/** The card that says why no card was dealt, with a button that helps. */
@view<MinigameHighRollerErrorModal>({
  events: {
    'click #buy_chips': 'buyChips',
    'click #minigame_reset': 'reset',
    'click #close_modal': 'close',
    'click .bb_close_card': 'close',
  },
})
export class MinigameHighRollerErrorModal extends ZEPView {
  private game_view!: MinigamePlayViewHighRoller;

  postInit({ game_view }: { game_view: MinigamePlayViewHighRoller }): void {
    this.game_view = game_view;
  }

  override render(answer: HandAnswer, message?: string): void {
    const err = typeof answer.msg === 'object' ? answer.msg?.err : undefined;
    const kind = Object.hasOwn(KINDS, err ?? '') ? KINDS[err as keyof typeof KINDS] : undefined;
    if (err && !kind) this.framework.log(`MinigameHighRollerErrorModal :: render :: unhandled error case [${err}]`);
    const vars = {
      ...kind,
      title: kind && this.getText(kind.title),
      // A title needs no further message.
      msg: message || (!kind && this.getText('panel.refused')),
    };
    $('#minigame_highroller_error').remove();
    const sections = ['minigame', 'minigame_highroller'] as const;
    this.setElement($(this.markup('minigame_highroller_error_modal', sections, vars)).prependTo('#minigame_overlay'));
    addLayer(this);
  }

  buyChips(): void {
    this.close();
    this.framework.notify('render_shop', 'minigame');
  }

  async reset(tap: ViewEvent): Promise<void> {
    await this.game_view.resetMinigame(tap);
    this.close();
  }

  close(): void {
    this.$el.remove();
  }
}
