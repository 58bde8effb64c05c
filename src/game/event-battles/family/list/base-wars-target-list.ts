import $ from 'jquery';
import type { Answers, Markup } from '../../../../framework/names';
import { OrrinMobile } from '../../../application';
import { faceOf, loadInto } from '../../../shell';
import { listOf } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { WarTarget } from '../../answers';
import { PATHS } from '../paths';
import { WarBody } from '../war-part';

export type Section = 'list' | 'saved';
export type Targets = Answers[(typeof PATHS)[keyof typeof PATHS]['list']];

const MIN_REFRESH_MS = 5000;

/** Base of the two lists of opponents: those that the server suggests, and the player's saved targets. */
@view<BaseWarsTargetList>({
  events: {
    'click .fw_list_tab': 'toggleList',
    'click .bb_faction_list_refresh': 'refreshTargetList',
    'click .bb_fw_drop_target': 'dropTarget',
  },
})
export abstract class BaseWarsTargetList extends WarBody {
  private section: Section = 'list';

  /** Returns the markup around the targets, which go into its element `#<key>_list_contents`. */
  protected frameMarkup(section: Section): Markup {
    return this.warMarkup('wars_list_wrapper_template', { [section]: true });
  }
  protected abstract listMarkup(targets: Targets): Markup;
  protected savedMarkup(targets: Targets): Markup {
    return this.warMarkup('wars_saved_list_content_template', { targets: this.rows(targets), is_kept: true });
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

  /** Reloads the saved targets if they are on the screen. */
  refreshSaved(): void {
    if (this.el.isConnected && this.section === 'saved') this.renderSavedTargets();
  }

  /** Loads new opponents, at most once in five seconds. Failed requests don't count. */
  refreshTargetList(): void {
    const stamp = `${this.key}_refresh_ts`;
    const asked = Date.now();
    const passed = asked - (this.framework.getInteger(stamp) || 0);
    // Below 0 if the device's clock was set back.
    if (passed >= 0 && passed <= MIN_REFRESH_MS) {
      const note = this.$(`#${this.key}_refresh_container`).removeClass('hide');
      setTimeout(() => note.addClass('hide'), MIN_REFRESH_MS - passed);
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
    onLoad = () => {},
  ): void {
    this.section = section;
    this.fill(this.frameMarkup(section));
    OrrinMobile.playSoundEffect('view_battle_list');
    loadInto(this, `#${this.key}_list_contents`, path, (answer) => {
      onLoad();
      this.show(section === 'list' ? this.listMarkup(answer) : this.savedMarkup(answer));
    });
  }

  protected show(markup: Markup): void {
    this.$(`#${this.key}_list_contents`).html(markup);
  }
}
