import $ from 'jquery';
import type { TextKey } from '../../../framework/names';
import { enterContext } from '../../application';
import { header } from '../../application/navigation/screens';
import type { ImageKey } from '../../plugins/zep-image-manager';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';

/** Slogan and icon of the publisher's other games, by name. */
const PROMOTED_GAMES: Partial<Record<string, { pitch: TextKey; icon: ImageKey }>> = {
  Kestervale: { pitch: 'cross_platform.kestervale', icon: 'kestervale_icon' },
  Saltmarrow: { pitch: 'cross_platform.saltmarrow', icon: 'saltmarrow_icon' },
  Dustmere: { pitch: 'cross_platform.dustmere', icon: 'dustmere_icon' },
};

/** Lists the publisher's other games. A tap opens the game's store page. */
@view<CrossPlatformView>({ events: { 'click .cross-platform-action': 'storeLink' } })
export class CrossPlatformView extends ZEPView {
  override render(): void {
    const names = this.framework.config('cross_platform_lookup') || {};
    const games = Object.keys(this.links()).flatMap((id) => {
      const name = names[id] ?? '';
      const game = PROMOTED_GAMES[name];
      return game ? { id, name, pitch: this.getText(game.pitch), icon: this.getImage(game.icon) } : [];
    });
    $('#game_content').html(this.markup('cross_platform_template', 'cross_platform', { games }));
    this.setElement($('#cross_platform_content'));
    header().setTitle(this.getText('header.more_games'));
    enterContext(this, 'inline', 'cross_platform_view');
  }

  storeLink({ currentTarget }: ViewEvent): void {
    const link = this.links()[currentTarget.dataset.g_id ?? ''];
    if (link) this.framework.openWebPage(link);
  }

  private links(): Record<string, string> {
    return this.framework.config('cross_platform_url') || {};
  }
}
