import type { Markup } from '../../../../framework/names';
import { OrrinMobile } from '../../../application';
import { faceOf } from '../../../shell';
import { IN_BACKGROUND } from '../../../views/requests';
import { flagIn, numberIn } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { GuildList, GuildWarProfile } from '../../answers';
import { BaseWarsTargetList, type Section } from '../../family/list/base-wars-target-list';
import { home, isles, ROOM, routeTo } from './chart';

/** The guilds around the player's own, on a chart. Whom the player aims at stays so until others come. */
@view<FactionWarsTargetList>({ events: { 'click .war-post': 'choose' } })
export class FactionWarsTargetList extends BaseWarsTargetList {
  private posts: ReturnType<FactionWarsTargetList['rows']> = [];
  private chosen?: string;
  /** Who the player fights for in this war. */
  private own?: { id: unknown; face: object };

  protected override frameMarkup(section: Section): Markup {
    if (section === 'saved') return super.frameMarkup(section);
    return this.warMarkup('faction_wars_chart_template', { sea: this.getImage('war_chart') });
  }

  protected listMarkup(answer: GuildList): Markup {
    const [targets, ranks] = [this.rows(answer), this.ranks(answer)];
    this.posts = targets.length > ROOM ? [] : targets;
    if (!this.posts.length) return this.warMarkup('wars_list_content_template', { targets, ranks });
    const posts = this.posts.map((target, index) => ({ ...target, ...isles[index] }));
    const own = { ...home, ranks, ...this.ownFlag() };
    return this.warMarkup('faction_wars_posts_template', { posts, own });
  }

  protected override show(markup: Markup): void {
    super.show(markup);
    const known = this.posts.find(({ eu_id }) => eu_id === this.chosen) ?? this.posts[0];
    if (known && this.$('.war-post').length) this.aimAt(known.eu_id);
  }

  /** No list brings it, so the chart is there before it. */
  private ownFlag(): { face?: object } | undefined {
    const { curr_encd_id: id } = this.parent.header.header_data;
    if (id === this.own?.id) return this.own;
    const raise = ({ data }: { data?: GuildWarProfile }) => {
      this.own = { id, ...faceOf({ name: data?.alias, src: data?.img }) };
      this.$('.war-home > .flag').html(this.warMarkup('face_template', this.own));
    };
    const quietly = { ...IN_BACKGROUND, refused: () => {} };
    this.ask('get_faction_war_profile/', raise, { ...quietly, place: 'flag', expects: 'response' });
    return undefined;
  }

  choose({ currentTarget }: ViewEvent): void {
    const { enid } = currentTarget.dataset;
    if (enid) this.aimAt(enid);
  }

  private aimAt(id: string): void {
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
    const say = (key: 'overall_rank' | 'division_rank', place: unknown) =>
      `${this.getText(`faction_wars.${key}`)}: ${place}${OrrinMobile.getOrdinalSuffix(numberIn(place))}`;
    return [
      ...(numberIn(division_rank) ? [say('division_rank', division_rank)] : []),
      ...(numberIn(rank) ? [say('overall_rank', rank)] : []),
    ];
  }
}
