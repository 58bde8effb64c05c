import { OrrinMobile } from '../../application';
import { BaseWars, type EventHandlers } from '../family/base-wars';
import type { GuildWarEvents } from './events';
import type { FactionWarsHeader } from './header/faction-wars-header';
import type { FactionWarsLobbyView } from './lobby/faction-wars-lobby-view';
import type { FactionWarsProfile } from './profile/faction-wars-profile';

/** Guilds fight each other for war points. All members of a guild share its health. */
export class FactionWars extends BaseWars {
  readonly key = 'faction_wars';
  declare header: FactionWarsHeader;
  declare lobby: FactionWarsLobbyView;
  declare profile: FactionWarsProfile;

  protected initializeViews(): void {
    this.framework.registerPersistentView(this, 'faction_wars');
    this.header = this.part('faction_wars_header', 'FactionWarsHeader');
    this.lobby = this.part('faction_wars_lobby_view', 'FactionWarsLobbyView');
    this.footer = this.part('faction_wars_footer', 'FactionWarsFooter');
    this.feed = this.part('faction_wars_feed_view', 'FactionWarsFeedView');
    this.modal = this.part('faction_wars_modal_view', 'FactionWarsModal');
    this.profile = this.part('faction_wars_profile_view', 'FactionWarsProfile');
    this.list = this.part('faction_wars_target_list', 'FactionWarsTargetList');
    this.response = this.part('faction_wars_battle_response', 'FactionWarsBattleResponse');
    this.chooser = this.part('faction_wars_chooser_view', 'FactionWarsChooserView');
  }

  protected override eventHandlers(): EventHandlers<GuildWarEvents> {
    return {
      ...super.eventHandlers(),
      tokens_purchased: (msg) => this.renderModal('tokens_purchased', msg),
      gift_tokens: (member) => this.header.giftTokens(member),
      refresh_members: () => this.profile.refreshMembers(),
      tokens_gifted: ({ u_id, qty }) => this.profile.updateTokenCounts(u_id, qty),
      heal_faction: () => this.header.buyHealth(),
      faction_healed_modal: (healed) => this.renderModal('faction_healed', healed),
      close_faction_wars: () => this.close(),
      // The card's buttons lead to other screens, so don't load the previous one over them.
      faction_profile_modal_closed: () => OrrinMobile.revertContext('faction_wars_view', true),
    };
  }
}
