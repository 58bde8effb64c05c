import $ from 'jquery';
import type { Answers } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { chat } from '../../application/navigation/screens';
import { faceOf, loadInto, pictureOf } from '../../shell';
import { showToast } from '../../views/notices';
import { listOf } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { ChatPage } from '../frame/chat-page';
import { chatEngine, rooms } from '../screens';

/** Lists the muted players. Players in the tavern can leave it here. */
@view<ChatMuteView>({
  events: {
    'click .unmute-user': 'unmuteUser',
    'click .bb_lounge_opt_out': 'optOutLounge',
    'click .bb_lounge_guideline': 'readGuidelines',
  },
})
export class ChatMuteView extends ChatPage {
  override render(): void {
    OrrinMobile.setAnalyticsScreen('chat_mute_list');
    const engine = chatEngine();
    const in_tavern = engine.getRoom() === 'lounge';
    const content_html = this.markup('chat_mute_template', 'chat', { in_tavern });
    this.open({ title: this.getText('chat.muted_players'), content_html });
    const ids = engine.getMutedUserList() || [];
    if (!ids.length) this.displayMutedPlayers({});
    else
      loadInto(this, '#chat_muted', 'load_muted_players/', (answer) => this.displayMutedPlayers(answer), {
        data: { ids: ids.join() },
      });
  }

  override goBack(): void {
    rooms().render();
  }

  displayMutedPlayers({ p_info }: Answers['load_muted_players/']): void {
    const players = listOf(p_info).flatMap(({ profile }) => profile ?? []);
    const rows = players.map((profile) => ({ ...profile, ...faceOf({ name: profile.name, src: pictureOf(profile) }) }));
    this.$('#chat_muted').html(this.markup('chat_muted_players_template', 'chat', { rows }));
  }

  /** Unmutes a player. Their messages return when the server has sent its new list. */
  async unmuteUser({ currentTarget }: ViewEvent): Promise<void> {
    this.log('mute_user');
    if (!(await chatEngine().emit('unmute_user', [currentTarget.dataset.uid ?? '']))) {
      showToast('failure', this.getText('chat.unreachable'));
      return;
    }
    $(currentTarget).closest('li').remove();
    if (!this.$('#chat_muted li').length) this.displayMutedPlayers({});
  }

  optOutLounge(): void {
    chatEngine().emit('opt_out_lounge');
    chat().render('world');
  }

  readGuidelines(): void {
    this.framework.openWebPage(this.framework.config('chat_guideline_url'));
  }
}
