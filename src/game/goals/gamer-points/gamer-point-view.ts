import $ from 'jquery';
import type { TemplateId } from '../../../framework/names';
import { load, OrrinMobile, Router } from '../../application';
import { nextMidnight } from '../../application/formatting/clock';
import { loadLastBosses } from '../../application/navigation/router-requests';
import { gamerPoints, type PointSource } from '../../models/gamer-points';
import type { ImageKey } from '../../plugins/zep-image-manager';
import { showCountdown } from '../../shell';
import { loadChat, openChat } from '../../shell/chat';
import { view, ZEPView } from '../../views/zep-view';

const KINDS: { kind: PointSource; picture: ImageKey }[] = [
  { kind: 'boss', picture: 'goal_boss' },
  { kind: 'battle', picture: 'normal_attack' },
  { kind: 'quest', picture: 'home_2' },
  { kind: 'help', picture: 'invite' },
];

/** Content of the Gamer Points card: today's points for each activity, with links, and the rules. */
@view<GamerPointView>({
  events: {
    'click .bb_skill_info': 'toggleInfo',
    'click .gp-boss-link': 'showBosses',
    'click .gp-battle-link': 'showBattle',
    'click .gp-quest-link': 'showQuests',
    'click .gp-help-link': 'menuChat',
  },
})
export class GamerPointView extends ZEPView {
  private template_id!: TemplateId;

  postInit({ template_id }: { template_id: TemplateId }): void {
    this.template_id = template_id;
  }

  override render(): this {
    const points = gamerPoints();
    const format = (count: number) => OrrinMobile.commaSplitNumber(count);
    const vars = {
      done: points.total.done,
      earned: format(points.total.earned),
      max: format(points.total.max),
      kinds: KINDS.map(({ kind, picture }) => ({
        ...points[kind],
        kind,
        src: this.getImage(picture),
        name: this.getText(`gamer_points.${kind}_gp`),
        rule: this.getText(`gamer_points.${kind}_copy`),
        earned: format(points[kind].earned),
        max: format(points[kind].max),
      })),
    };
    $('#alert_gamer_point_container').html(this.markup(this.template_id, 'gamer_points', vars));
    this.setElement($('#alert_contents_container'));
    showCountdown(this, '#gp_timer_element', nextMidnight());
    return this;
  }

  toggleInfo(): void {
    this.$('#gp_progress, #gp_help').toggleClass('hide');
  }

  showBosses(): void {
    load(loadLastBosses(), Router.redirect);
  }

  showBattle(): void {
    load('load_battle_list/', Router.redirect);
  }

  showQuests(): void {
    load('load_quest/', Router.redirect);
  }

  /** Opens the chat room in which players ask for help. */
  menuChat(): void {
    loadChat('GamerPointView.menuChat', (answer) => openChat({ ...answer, room: 'job' }));
  }
}
