import $ from 'jquery';
import type { EventOn } from '../../framework/events';
import type { TemplateId } from '../../framework/names';
import { OrrinMobile, player } from '../application';
import { sendPurchase } from '../views/purchases';
import { flagIn, listOf } from '../views/server-values';
import { handleAnswer } from '../views/transactions';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { SkillAction, SkillBalance, SkillKey, SkillRecord } from './answers';

interface Skill {
  name: 'energy' | 'stamina' | 'health' | 'attack' | 'defense';
  icon: string;
  /** Field of the player's record with the current value. */
  value: 'en_max' | 'st_max' | 'hp_max' | 'att' | 'def';
  /** Skill points for one step. `gain` is how much the step raises the value. */
  cost: number;
  gain: number;
}

/** In the order of the list. */
const SKILLS: Record<SkillKey, Skill> = {
  en: { name: 'energy', icon: 'icon-energy text-frost', value: 'en_max', cost: 1, gain: 1 },
  st: { name: 'stamina', icon: 'icon-stamina text-moss', value: 'st_max', cost: 2, gain: 1 },
  hp: { name: 'health', icon: 'icon-health text-blood', value: 'hp_max', cost: 1, gain: 10 },
  att: { name: 'attack', icon: 'icon-attack text-ember', value: 'att', cost: 1, gain: 1 },
  def: { name: 'defense', icon: 'icon-defence text-ash', value: 'def', cost: 1, gain: 1 },
};
const KEYS = Object.keys(SKILLS) as SkillKey[];
const FIGHT_SKILLS: SkillKey[] = ['hp', 'att', 'def'];

interface Warning {
  template: TemplateId;
  /** Flag on the device. Once it is set, the warning no longer appears by itself. */
  seenFlag: string;
}
const WARNINGS = {
  low_fight: { template: 'skill_balance_alert', seenFlag: 'skill_low_fight_viewed' },
  low_hp: { template: 'skill_balance_info', seenFlag: 'skill_low_hp_viewed' },
} as const satisfies Record<string, Warning>;
/** Player level from which warnings appear automatically. */
const MIN_WARNING_LEVEL = 11;

/** Steps of the tutorial in which the player can only raise one skill. */
const LESSONS = { skill_1: 'att', skill_2: 'hp' } as const;

/**
 * The card in which players spend skill points. Each step shows at once. All of them are sent together when no point is
 * left or the card closes.
 */
@view<SkillView>({
  events: {
    'click .skill-action': 'addAttribute',
    'click #show_low_stats_button': 'displayFightSkillWarning',
    'click .bb_low_health_button': 'displayHPSkillWarning',
    'click #skill_balance_modal_container': 'closeBalanceModal',
  },
})
export class SkillView extends ZEPView {
  private skills: SkillRecord = {};
  private balance: SkillBalance = {};
  /** Whether the fight skills were unlocked since the last visit. */
  private areNewlyUnlocked = false;
  /** Steps for each skill that haven't been saved on the server yet. */
  private unsavedSteps: Partial<Record<SkillKey, number>> = {};
  private isSaving = false;

  postInit(): void {
    this.framework.subscribe(this, ['app', 'app_user']);
    this.listenTo(player(), 'change:skl', () => {
      if (!this.el.isConnected) return;
      // The player has spent points on another device. The server says so when it refuses the steps.
      if (this.pointsLeft < 0) this.saveAttributes();
      else this.draw();
    });
  }

  handleEvent(...[event]: EventOn<'app' | 'app_user'>): void {
    if (event === 'skill_allocator_closed' || event === 'inline_card_dismissed') this.saveAttributes();
    // The player's record is about to include the saved steps, so don't count them twice.
    if (event === 'skill_point_updated' && this.isSaving) this.unsavedSteps = {};
  }

  override render(skills?: SkillRecord | null, balance: SkillBalance = {}): void {
    // Save the steps of the previous card, which may have been replaced without closing.
    this.saveAttributes();
    this.skills = skills ?? {};
    // No warnings during a lesson.
    this.balance = this.lesson ? {} : balance;
    this.trackUnlockedSkills();
    this.setElement($('#lvl_up_skill_container'));
    this.draw();
    this.showNewWarning();
  }

  addAttribute({ currentTarget }: ViewEvent): void {
    const type = currentTarget.dataset.type as SkillAction['type'];
    const { key, times, cost } = parseActionType(type);
    if (this.isSaving || cost > this.pointsLeft) return;
    this.unsavedSteps[key] = (this.unsavedSteps[key] ?? 0) + times;
    this.draw();
    OrrinMobile.logAnalyticsEvent('skills', { action: 'add', type: SKILLS[key].name, quantity: times });
    if (this.pointsLeft === 0) this.saveAttributes();
  }

  async saveAttributes(): Promise<void> {
    if (this.isSaving || !Object.keys(this.unsavedSteps).length) return;
    this.isSaving = true;
    const options = { data: this.unsavedSteps, suppress_load_fn: true, req_id: 'SkillView.saveAttributes' };
    const answer = await sendPurchase('do_allocate_stats/', options);
    this.isSaving = false;
    this.unsavedSteps = {};
    // Handle the answer even if the card has been closed.
    handleAnswer(answer, true, {
      draw: (_answer, { skill }) => {
        this.skills = skill ?? this.skills;
        OrrinMobile.playSoundEffect('button_skills');
      },
      refresh: 'nothing',
    });
    this.draw();
  }

  // --- warnings about low skills

  displayFightSkillWarning(): void {
    this.showWarning(WARNINGS.low_fight);
  }

  displayHPSkillWarning(): void {
    this.showWarning(WARNINGS.low_hp);
  }

  closeBalanceModal(): void {
    this.$('#skill_balance_modal_container').remove();
  }

  private showWarning({ template }: Warning): void {
    this.closeBalanceModal();
    this.$('#hp_val')
      .parent()
      .append(this.markup(template, ['card', 'skill_alert']));
  }

  /** Shows the first warning that the player hasn't seen yet. */
  private showNewWarning(): void {
    const { framework, balance } = this;
    const warnings = [flagIn(balance.low_fight) && WARNINGS.low_fight, flagIn(balance.low_hp) && WARNINGS.low_hp];
    const newWarning = warnings.find((warning) => warning && !framework.isFlagSet(warning.seenFlag));
    if (!newWarning || Number(player().get('lvl')) < MIN_WARNING_LEVEL) return;
    framework.setFlag(newWarning.seenFlag);
    this.showWarning(newWarning);
  }

  private trackUnlockedSkills(): void {
    const { framework, skills } = this;
    const areUnlocked = KEYS.every((key) => flagIn(skills[`${key}_unlocked`]));
    this.areNewlyUnlocked = areUnlocked && framework.isFlagSet('skills_locked');
    if (areUnlocked) framework.deleteItem('skills_locked');
    else framework.setFlag('skills_locked');
  }

  /** Skill points that the player can still spend. The player's record doesn't know about unsaved steps yet. */
  get pointsLeft(): number {
    const { lesson } = this;
    const { attack, health } = this.framework.config('ftue_max_skill_allocate');
    const points = lesson ? { att: attack, hp: health }[lesson] : (player().get('skl') ?? 0);
    return KEYS.reduce((sum, key) => sum - SKILLS[key].cost * (this.unsavedSteps[key] ?? 0), points);
  }

  private get lesson(): 'att' | 'hp' | undefined {
    return LESSONS[player().getCurrentFtueStep() as keyof typeof LESSONS];
  }

  private draw(): void {
    const { pointsLeft, skills } = this;
    const fightsLocked = FIGHT_SKILLS.every((key) => !flagIn(skills[`${key}_unlocked`]));
    const rows = KEYS.map((key) => ({
      key,
      lit: this.areNewlyUnlocked && FIGHT_SKILLS.includes(key),
      low: key === 'hp' && flagIn(this.balance.low_hp),
      icon: SKILLS[key].icon,
      name: this.getText(`skill_alert.${SKILLS[key].name}`),
      prompt: this.getText(`skill_alert.${SKILLS[key].name}_prompt`),
      value: Number(player().attributes[SKILLS[key].value] ?? 0) + SKILLS[key].gain * (this.unsavedSteps[key] ?? 0),
      locked: fightsLocked && FIGHT_SKILLS.includes(key),
      actions: listOf(skills[`${key}_action`]).map((action) => this.buttonVars(action)),
    }));
    $('#alert_user_skill_points').text(pointsLeft);
    this.$el.html(this.markup('skill_alert_template', 'skill_alert', { rows, low_fight: this.balance.low_fight }));
  }

  private buttonVars({ type, text, class: color, disabled }: SkillAction): object {
    const { key, times, cost } = parseActionType(type);
    const { lesson, pointsLeft } = this;
    const taught = !lesson || (lesson === key && times === 1);
    // The server calls active buttons "red".
    const look = color === 'red' ? 'moss' : `${color}-button`;
    const id = `skill-${type}${lesson === key ? '-ftue' : ''}-action`;
    return {
      id,
      type,
      text,
      look,
      disabled: flagIn(disabled) || !taught || cost > pointsLeft,
      glows: lesson && taught,
    };
  }
}

function parseActionType(type: SkillAction['type']): { key: SkillKey; times: number; cost: number } {
  const [key, size] = type.split('-') as [SkillKey, 'min' | 'max'];
  const times = size === 'max' ? 5 : 1;
  return { key, times, cost: SKILLS[key].cost * times };
}
