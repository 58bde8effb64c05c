import $ from 'jquery';
import { page } from '../../../platform';
import { enterContext, load } from '../../application';
import { header } from '../../application/navigation/screens';
import { safePageMarkup } from '../../shell';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';

const LOADING_OFF = 'loading_overlay_off';

/** The old forum. Staff also get their tools here. */
@view<ForumView>({ events: { 'click #forum_link': 'openForum', 'click .forum_button': 'submitOption' } })
export class ForumView extends ZEPView {
  override render(): void {
    load('show_forum', ({ response }) => this.draw(typeof response === 'string' ? response : ''), { dont_track: true });
  }

  openForum(): void {
    this.framework.openWebPage(this.framework.config('forum_url'));
  }

  submitOption({ currentTarget }: ViewEvent): void {
    const data = { option: currentTarget.dataset.option };
    this.ask('show_forum', ({ response, option }) => response === true && this.runTool(Number(option)), {
      dont_track: true,
      data,
    });
  }

  private draw(tools: string): void {
    $('#game_content').html(this.markup('forum_template', 'header', { tools: safePageMarkup(tools) }));
    this.setElement($('#forums_content'));
    this.showLoadingSwitch();
    header().setTitle(this.getText('header.forum'));
    enterContext(this, 'inline', 'forum_view');
  }

  /** Runs one of the staff's tools. `option` is the server's number for it. */
  private runTool(option: number): void {
    const { framework } = this;
    if (option === 1) this.resetDevice();
    else if (option === 2) this.resetDevice(Number.parseInt(String(this.$('#forum_button_data').val()), 10));
    else if (option === 3) {
      framework.activeMonitor();
      framework.setFlag('active_monitor');
    } else if (option === 4) {
      if (framework.isFlagSet(LOADING_OFF)) framework.deleteItem(LOADING_OFF);
      else framework.setFlag(LOADING_OFF);
      this.showLoadingSwitch();
    }
  }

  /** Deletes all data that the game has stored on the device, and restarts it. With an id, staff then play as that player. */
  private resetDevice(id = Number.NaN): void {
    const { framework } = this;
    framework.clearLocalStorage();
    framework.resetObjects();
    if (!Number.isNaN(id)) framework.writeString('alt_login_id', String(id));
    page.reload();
  }

  private showLoadingSwitch(): void {
    const isOff = this.framework.isFlagSet(LOADING_OFF);
    this.$('#loading-screen-admin-toggle')
      .toggleClass('ember', isOff)
      .toggleClass('moss', !isOff)
      .text(this.getText(isOff ? 'header.loading_off' : 'header.loading_on'));
  }
}
