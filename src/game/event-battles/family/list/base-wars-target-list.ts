import $ from 'jquery';
import type { Answers, Markup } from '../../../../framework/names';
import { OrrinMobile } from '../../../application';
import { faceOf, fillFrom } from '../../../shell';
import { listOf } from '../../../views/reading';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { WarTarget } from '../../answers';
import { PATHS } from '../paths';
import { WarBody } from '../war-part';

export type Section = 'list' | 'saved';
export type Targets = Answers[(typeof PATHS)[keyof typeof PATHS]['list']];

/** Milliseconds between two new lists. */
const PAUSE = 5000;

/** Whom the player can attack: those whom the server offers, and those whom they have saved. */
@view<BaseWarsTargetList>({
  events: {
    'click .fw_list_tab': 'toggleList',
    'click .bb_faction_list_refresh': 'refreshTargetList',
    'click .bb_fw_drop_target': 'dropTarget',
  },
})
export abstract class BaseWarsTargetList extends WarBody {
  private section: Section = 'list';

  /** Around the targets: what they are put into is `#..._list_contents`. */
  protected frame(section: Section): Markup {
    return this.draw('wars_list_wrapper_template', { [section]: true });
  }
  /** Each offers an attack. */
  protected abstract drawList(targets: Targets): Markup;
  protected drawSaved(targets: Targets): Markup {
    return this.draw('wars_saved_list_content_template', { targets: this.rows(targets), is_kept: true });
  }

  protected rows({ targets }: Targets): (WarTarget & { face: object })[] {
    return listOf(targets).map((target) => ({ ...target, ...faceOf({ name: target.alias, src: target.img }) }));
  }

  renderList(): void {
    this.open('list', PATHS[this.key].list);
  }

  renderSavedTargets(): void {
    this.open('saved', PATHS[this.key].saved);
  }

  /** After a change, if the player looks at them. */
  renewSaved(): void {
    if (this.el.isConnected && this.section === 'saved') this.renderSavedTargets();
  }

  /** Others, at most once in five seconds. Only one that came counts. */
  refreshTargetList(): void {
    const stamp = `${this.key}_refresh_ts`;
    const asked = Date.now();
    const passed = asked - (this.framework.getInteger(stamp) || 0);
    // The clock may have been set back since.
    if (passed >= 0 && passed <= PAUSE) {
      const note = this.$(`#${this.key}_refresh_container`).removeClass('hide');
      setTimeout(() => note.addClass('hide'), PAUSE - passed);
      return;
    }
    this.open('list', PATHS[this.key].new_list, () => this.framework.writeInteger(stamp, asked));
  }

  toggleList({ currentTarget }: ViewEvent): void {
    if (currentTarget.dataset.section === 'saved') this.renderSavedTargets();
    else this.renderList();
  }

  dropTarget({ currentTarget }: ViewEvent): void {
    const { enid } = currentTarget.dataset;
    if (enid) this.parent.dropTarget(enid, $(currentTarget));
  }

  private open(
    section: Section,
    path: (typeof PATHS)[keyof typeof PATHS]['list' | 'new_list' | 'saved'],
    came = () => {},
  ): void {
    this.section = section;
    this.fill(this.frame(section));
    OrrinMobile.playSoundEffect('view_battle_list');
    fillFrom(this, `#${this.key}_list_contents`, path, (answer) => {
      came();
      this.show(section === 'list' ? this.drawList(answer) : this.drawSaved(answer));
    });
  }

  protected show(markup: Markup): void {
    this.$(`#${this.key}_list_contents`).html(markup);
  }
}
