import type { Answers, Markup, Path } from '../../framework/names';
import { enterContext, load, player } from '../application';
import type { Context } from '../application/navigation/contexts';
import * as screens from '../application/navigation/screens';
import { showRefusal } from '../views/notices';
import { hasContent } from '../views/refusals';
import { isSameId } from '../views/server-values';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { GuildAnswer } from './answers';
import { openPage } from './frame';
import { type Guild, guildFaceOf, guildIn } from './guild';
import { showMessage } from './messages';

/**
 * Base of the pages of a guild. It handles the links that they share. The markup of each page begins with
 * `#faction_content`:
 *
 *   this.open(guild, this.getText('faction.members'), this.markup('faction_members_list_template', 'faction', vars));
 *   this.enter('faction_members', () => this.render(guild));
 */
@view<FactionPage>({
  events: {
    'click .bb_show_faction, .bb_faction_link': 'showFaction',
    'click .bb_faction_profile': 'viewProfile',
    'click .bb_recruit_faction': 'factionRecruit',
  },
})
export abstract class FactionPage extends ZEPView {
  protected guild!: Guild;

  /** Loads the content of the page. An empty answer is drawn only if the player's membership hasn't changed. */
  protected loadPage<P extends Path>(guild: Guild, path: P, draw: (answer: Answers[P]) => void): Promise<void> {
    return load(path, (_content, answer) => draw(answer), {
      expects: hasContent,
      refused: (msg) => (msg ? showRefusal(msg) : this.checkMembershipOf(guild, () => draw({} as Answers[P]))),
    });
  }

  /**
   * Handles an empty answer: there may be no content, or the player may have been removed from the guild. Loads the
   * guild to find out, and shows its profile if the membership has changed.
   */
  protected checkMembershipOf(guild: Guild, drawNothing: () => void): Promise<void> {
    const show = (answer: GuildAnswer) => {
      const { f_id, is_member } = guildIn(answer);
      if (f_id && is_member === guild.is_member) {
        drawNothing();
        return;
      }
      // Forget the guild's pages, or the back button would open the members' page again.
      screens.faction().forget();
      screens.faction().render(answer);
    };
    return load(`load_faction/${guild.f_id}`, show, { refused: (_msg, answer) => show(answer) });
  }

  /** Replaces the current screen with this page. */
  protected open(guild: Guild, title: string, content_html: Markup): void {
    this.guild = guild;
    openPage(this, title, content_html);
  }

  /** Enters the context of this page. `reopen` opens the page of this guild when the player comes back. */
  protected enter(context: Context, reopen: () => void): void {
    enterContext(this, 'inline', context, { reopen });
  }

  /** Returns the variables of `{{> faction_head_template}}`, which links to the guild's profile. */
  protected headVars(guild: Guild): object {
    return { guild: { ...guild, ...guildFaceOf(guild) } };
  }

  /** Opens a guild. If the link also names a player, `viewProfile` opens that player instead. */
  showFaction({ currentTarget }: ViewEvent): void {
    const { fid, uid } = currentTarget.dataset;
    if (fid && isMissingId(uid)) screens.faction().renderFactionExternal(fid);
  }

  viewProfile({ currentTarget }: ViewEvent): void {
    const { uid } = currentTarget.dataset;
    if (uid === undefined || isMissingId(uid)) return;
    if (isSameId(uid, player().get('user_id'))) {
      load('load_profile_view/profile', (answer) => screens.profile().loadProfile(answer));
    } else {
      load(`view_profile/${uid}`, (_, answer) => screens.profileModal().setUserWithBreakout(answer), {
        expects: 'profile',
      });
    }
  }

  factionRecruit(tap: ViewEvent): void {
    this.transact(tap, 'faction_recruit/', {
      expects: ({ response }) => response?.msg,
      draw: showMessage,
      refresh: 'nothing',
    });
  }
}

const isMissingId = (uid?: string): boolean => !uid || uid === '0';
