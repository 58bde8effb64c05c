import type { Markup } from '../../../../framework/names';
import { OrrinMobile } from '../../../application';
import { faceOf } from '../../../shell';
import { IN_BACKGROUND } from '../../../views/requests';
import { flagIn, numberIn } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { GuildList, GuildWarProfile } from '../../answers';
import { BaseWarsTargetList, type Section } from '../../family/list/base-wars-target-list';
import { homePlace, islePlaces, MAX_GUILDS, routeTo } from './chart';

/** Shows the opponents on a map around the player's own guild. A selected opponent stays selected on the next visit. */
@view<FactionWarsTargetList>({ events: { 'click .war-post': 'selectPost' } })
export class FactionWarsTargetList extends BaseWarsTargetList {
  private posts: ReturnType<FactionWarsTargetList['rows']> = [];
  private chosen?: string;
  /** The player's guild in this war. */
  private ownGuild?: { id: unknown; face: object };

  protected override frameMarkup(section: Section): Markup {
    if (section === 'saved') return super.frameMarkup(section);
    return this.warMarkup('faction_wars_chart_template', { sea: this.getImage('war_chart') });
  }

  protected listMarkup(answer: GuildList): Markup {
    const [targets, ranks] = [this.rows(answer), this.ranks(answer)];
    this.posts = targets.length > MAX_GUILDS ? [] : targets;
    if (!this.posts.length) return this.warMarkup('wars_list_content_template', { targets, ranks });
    const posts = this.posts.map((target, index) => ({ ...target, ...islePlaces[index] }));
    const own = { ...homePlace, ranks, ...this.loadOwnFlag() };
    return this.warMarkup('faction_wars_posts_template', { posts, own });
  }

  protected override show(markup: Markup): void {
    super.show(markup);
    const known = this.posts.find(({ eu_id }) => eu_id === this.chosen) ?? this.posts[0];
    if (known && this.$('.war-post').length) this.selectTarget(known.eu_id);
  }

  /** Returns the flag of the player's guild. The first time, it is loaded and added to the map later. */
  private loadOwnFlag(): { face?: object } | undefined {
    const { curr_encd_id: id } = this.parent.header.header_data;
    if (id === this.ownGuild?.id) return this.ownGuild;
    const drawFlag = ({ data }: { data?: GuildWarProfile }) => {
      this.ownGuild = { id, ...faceOf({ name: data?.alias, src: data?.img }) };
      this.$('.war-home > .flag').html(this.warMarkup('face_template', this.ownGuild));
    };
    const inBackground = { ...IN_BACKGROUND, refused: () => {} };
    this.ask('get_faction_war_profile/', drawFlag, { ...inBackground, place: 'flag', expects: 'response' });
    return undefined;
  }

  selectPost({ currentTarget }: ViewEvent): void {
    const { enid } = currentTarget.dataset;
    if (enid) this.selectTarget(enid);
  }

  private selectTarget(id: string): void {
    const index = this.posts.findIndex(({ eu_id }) => eu_id === id);
    const { [index]: target } = this.posts;
    if (!target) return;
    this.chosen = id;
    for (const post of this.$('.war-post').get()) post.classList.toggle('chosen', post.dataset.enid === id);
    this.$('#faction_war_route').html(this.warMarkup('faction_wars_route_template', routeTo(index)));
    const { stamina } = this.parent;
    this.$('#faction_war_aim').html(this.warMarkup('faction_wars_aim_template', { ...target, stamina }));
  }

  private ranks({ rank_available, rank, division_rank }: GuildList): string[] {
    if (!flagIn(rank_available)) return [];
    const rankText = (key: 'overall_rank' | 'division_rank', place: unknown) =>
      `${this.getText(`faction_wars.${key}`)}: ${place}${OrrinMobile.getOrdinalSuffix(numberIn(place))}`;
    return [
      ...(numberIn(division_rank) ? [rankText('division_rank', division_rank)] : []),
      ...(numberIn(rank) ? [rankText('overall_rank', rank)] : []),
    ];
  }
}
