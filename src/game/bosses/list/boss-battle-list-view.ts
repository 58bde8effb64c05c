import { load } from '../../application';
import { bossList, fights, inlineCard } from '../../application/navigation/screens';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { BossLoadAnswer, RaidPassData } from '../answers';
import { type BossModel, modelOf } from '../boss-model';
import { type BossBattleData, bossPath, type Requirement, viewPath } from '../record';
import { entryOf } from './entry';

const isOpen = ({ response }: BossLoadAnswer) => response?.txn === true;

/** Row of a boss, in the list of bosses or among the adventures of its location. */
@view<BossBattleListView>({
  events: {
    'click .bb_start_boss': 'startBoss',
    'click .bb_view_boss': 'viewBoss',
    'click .raid-pass-use-button': 'useRaidPass',
    'click .pass-button': 'openRaidPassModal',
    'click .grey-button': 'viewRequirements',
    'click .bb_view_requirements': 'viewRequirements',
    'click .drop_chance_help': 'openBossRewards',
    'click .response-close': 'closeResponse',
  },
})
export class BossBattleListView extends ZEPView<BossModel> {
  private raid_pass?: RaidPassData;

  postInit({ boss, raid_pass }: { boss: BossBattleData | BossModel; raid_pass?: RaidPassData }): void {
    this.model = modelOf(boss);
    this.raid_pass = raid_pass;
  }

  override render(): this {
    const { theme_lang } = this.model.attributes;
    const entry = this.entry();
    const label = (entry.text === 'battle' && theme_lang?.attack_string) || this.getText(`boss_list.${entry.text}`);
    this.$el.html(this.markup('boss_entry_template', ['boss', 'boss_list'], { ...entry, label }));
    this.model.initializeTimer(this.$el);
    return this;
  }

  // --- opening the battle

  startBoss(tap: ViewEvent): void {
    this.begin(tap, `do_start_boss_new/${bossPath(this.model.attributes)}`);
  }

  useRaidPass(tap: ViewEvent): void {
    this.begin(tap, `do_start_raid_pass/${bossPath(this.model.attributes)}`);
  }

  viewBoss(): void {
    load(viewPath(this.model.attributes), (_, answer) => this.parseResponse(answer), {
      expects: isOpen,
      refused: this.showRefusal,
    });
  }

  parseResponse(answer: BossLoadAnswer): void {
    fights().loadBossBattle({ ...answer, boss: { ...this.model.attributes, ...answer.boss } });
  }

  /** Shows a refusal over the row of the boss. */
  private showRefusal = (msg = this.getText('panel.refused')): void => {
    this.closeResponse();
    this.$('.boss-entry').append(this.markup('boss_entry_refusal_template', 'boss_list', { msg }));
  };

  closeResponse(): void {
    this.$('.boss-refusal').remove();
  }

  // --- cards about the boss

  openRaidPassModal(): void {
    inlineCard().render('raid_pass_modal', this.raid_pass ?? {});
  }

  /** Shows what the player needs to fight the boss. For raids that's the keys to summon it. */
  viewRequirements(): void {
    const { isRaid, requirements } = this.entry();
    if (isRaid) inlineCard().render('raid_boss');
    else if (requirements.length) inlineCard().render('boss_requirements', requirements);
  }

  openBossRewards(tap: ViewEvent): void {
    const { framework, model } = this;
    const battle = framework.getPersistentView('boss_battle_details_view', 'BossBattleDetailsView', { model });
    if (battle) battle.openActivity(tap, 'rewards');
  }

  private begin(tap: ViewEvent, path: `do_start_${'boss_new' | 'raid_pass'}/${string}`): void {
    this.transact(tap, path, {
      expects: isOpen,
      draw: (_, answer) => this.parseResponse(answer),
      refused: this.showRefusal,
      // A refusal is shown on the row, which a refresh would replace.
      refresh: (isLost) => isLost && bossList().refresh(),
    });
  }

  private entry() {
    return entryOf(this.model.attributes, this.raid_pass, this.levelRequired());
  }

  private levelRequired(): Requirement | undefined {
    const gates = this.framework.fetchView('gated_features_view');
    const { locked, lvl_req } = gates ? gates.isFeatureLocked('boss') : { locked: false, lvl_req: false };
    if (!locked) return undefined;
    const subtitle = this.getText('boss_list.level_required').replace('%s', String(lvl_req));
    const picture = 'lock_150x150.png';
    return {
      title: this.getText('boss_list.level_restriction'),
      subtitle,
      category: 'level',
      path: picture,
      alt_path: picture,
    };
  }
}
