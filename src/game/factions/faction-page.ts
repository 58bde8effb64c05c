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
import { flagOf, type Guild, guildIn } from './guild';
import { say } from './say';

/**
 * One of a guild's pages, with what can be tapped on all of them. Each begins with `#faction_content`:
 *
 *   this.open(guild, this.getText('faction.members'), this.page('faction_members_list_template', vars));
 *   this.enterContext('faction_members', () => this.show(guild));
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

  /** Asks for what the page shows. */
  protected read<P extends Path>(guild: Guild, path: P, draw: (answer: Answers[P]) => void): Promise<void> {
    return load(path, (_brought, answer) => draw(answer), {
      expects: hasContent,
      refused: (msg) => (msg ? showRefusal(msg) : this.findOut(guild, () => draw({} as Answers[P]))),
    });
  }

  /** An empty answer may be all that there is, or come to who was sent away meanwhile: the guild itself tells. */
  protected findOut(guild: Guild, drawNothing: () => void): Promise<void> {
    const show = (answer: GuildAnswer) => {
      const { f_id, is_member } = guildIn(answer);
      if (f_id && is_member === guild.is_member) {
        drawNothing();
        return;
      }
      // Going back to a page for members would lead here again.
      screens.faction().forget();
      screens.faction().render(answer);
    };
    return load(`load_faction/${guild.f_id}`, show, { refused: (_msg, answer) => show(answer) });
  }

  /** In place of whatever page is there. */
  protected open(guild: Guild, title: string, content_html: Markup): void {
    this.guild = guild;
    openPage(this, title, content_html);
  }

  /** `again` opens the same page of the same guild, for the way back. */
  protected enter(context: Context, again: () => void): void {
    enterContext(this, 'inline', context, { again });
  }

  /** `{{> faction_head_template}}` leads to the guild that the page belongs to. */
  protected headOf(guild: Guild): object {
    return { guild: { ...guild, ...flagOf(guild) } };
  }

  /** An entry that names a player as well leads to the player. */
  showFaction({ currentTarget }: ViewEvent): void {
    const { fid, uid } = currentTarget.dataset;
    if (fid && isNobody(uid)) screens.faction().renderFactionExternal(fid);
  }

  viewProfile({ currentTarget }: ViewEvent): void {
    const { uid } = currentTarget.dataset;
    if (uid === undefined || isNobody(uid)) return;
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
      draw: say,
      refresh: 'nothing',
    });
  }
}

const isNobody = (uid?: string): boolean => !uid || uid === '0';
