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
  /** Where the player's record holds it. */
  value: 'en_max' | 'st_max' | 'hp_max' | 'att' | 'def';
  /** What one more costs in skill points, and brings. */
  cost: number;
  gain: number;
}

/** From top to bottom. */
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
  /** Marks on the device that it has come by itself. */
  seen: string;
}
const WARNINGS = {
  low_fight: { template: 'skill_balance_alert', seen: 'skill_low_fight_viewed' },
  low_hp: { template: 'skill_balance_info', seen: 'skill_low_hp_viewed' },
} as const satisfies Record<string, Warning>;
/** Before this level nobody is warned unasked. */
const WARNS_FROM = 11;

/** The stages of the tutorial in which the player raises one skill and no other. */
const LESSONS = { skill_1: 'att', skill_2: 'hp' } as const;

/**
 * Where skill points are spent, inside a card. What the player adds shows at once, and is sent together when
 * no point is left or the card goes.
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
  /** The fight skills have just become free. */
  private isNew = false;
  /** How often each was raised since the server was told. */
  private added: Partial<Record<SkillKey, number>> = {};
  private saving = false;

  postInit(): void {
    this.framework.subscribe(this, ['app', 'app_user']);
    this.listenTo(player(), 'change:skl', () => this.el.isConnected && this.draw());
  }

  handleEvent(...[event]: EventOn<'app' | 'app_user'>): void {
    if (event === 'skill_allocator_closed' || event === 'inline_card_dismissed') this.saveAttributes();
    // The record is about to count what was sent.
    if (event === 'skill_point_updated' && this.saving) this.added = {};
  }

  override render(skills?: SkillRecord | null, balance: SkillBalance = {}): void {
    // Another card may have taken the place of the last one.
    this.saveAttributes();
    this.skills = skills ?? {};
    // Who is being taught has one thing to do.
    this.balance = this.lesson ? {} : balance;
    this.noteNewSkills();
    this.setElement($('#lvl_up_skill_container'));
    this.draw();
    this.warnUnasked();
  }

  addAttribute({ currentTarget }: ViewEvent): void {
    const type = currentTarget.dataset.type as SkillAction['type'];
    const { key, times, cost } = parse(type);
    if (this.saving || cost > this.left) return;
    this.added[key] = (this.added[key] ?? 0) + times;
    this.draw();
    OrrinMobile.logAnalyticsEvent('skills', { action: 'add', type: SKILLS[key].name, quantity: times });
    if (this.left === 0) this.saveAttributes();
  }

  async saveAttributes(): Promise<void> {
    if (this.saving || !Object.keys(this.added).length) return;
    this.saving = true;
    const options = { data: this.added, suppress_load_fn: true, req_id: 'SkillView.saveAttributes' };
    const answer = await sendPurchase('do_allocate_stats/', options);
    this.saving = false;
    this.added = {};
    // The card may have gone by then, and what came of it matters all the same.
    handleAnswer(answer, true, {
      draw: (_answer, { skill }) => {
        this.skills = skill ?? this.skills;
        OrrinMobile.playSoundEffect('button_skills');
      },
      refresh: 'nothing',
    });
    this.draw();
  }

  // --- what the player has neglected

  displayFightSkillWarning(): void {
    this.warn(WARNINGS.low_fight);
  }

  displayHPSkillWarning(): void {
    this.warn(WARNINGS.low_hp);
  }

  closeBalanceModal(): void {
    this.$('#skill_balance_modal_container').remove();
  }

  private warn({ template }: Warning): void {
    this.closeBalanceModal();
    this.$('#hp_val')
      .parent()
      .append(this.markup(template, ['card', 'skill_alert']));
  }

  /** One warning comes by itself, if the player hasn't seen it yet. */
  private warnUnasked(): void {
    const { framework, balance } = this;
    const warnings = [flagIn(balance.low_fight) && WARNINGS.low_fight, flagIn(balance.low_hp) && WARNINGS.low_hp];
    const news = warnings.find((warning) => warning && !framework.isFlagSet(warning.seen));
    if (!news || Number(player().get('lvl')) < WARNS_FROM) return;
    framework.setFlag(news.seen);
    this.warn(news);
  }

  private noteNewSkills(): void {
    const { framework, skills } = this;
    const areFree = KEYS.every((key) => flagIn(skills[`${key}_unlocked`]));
    this.isNew = areFree && framework.isFlagSet('skills_locked');
    if (areFree) framework.deleteItem('skills_locked');
    else framework.setFlag('skills_locked');
  }

  /** Skill points that the player can still spend. The record counts those that were spent only once they are saved. */
  get left(): number {
    const { lesson } = this;
    const { attack, health } = this.framework.config('ftue_max_skill_allocate');
    const points = lesson ? { att: attack, hp: health }[lesson] : (player().get('skl') ?? 0);
    return KEYS.reduce((sum, key) => sum - SKILLS[key].cost * (this.added[key] ?? 0), points);
  }

  private get lesson(): 'att' | 'hp' | undefined {
    return LESSONS[player().getCurrentFtueStep() as keyof typeof LESSONS];
  }

  private draw(): void {
    const { left, skills } = this;
    const fightsLocked = FIGHT_SKILLS.every((key) => !flagIn(skills[`${key}_unlocked`]));
    const rows = KEYS.map((key) => ({
      key,
      lit: this.isNew && FIGHT_SKILLS.includes(key),
      low: key === 'hp' && flagIn(this.balance.low_hp),
      icon: SKILLS[key].icon,
      name: this.getText(`skill_alert.${SKILLS[key].name}`),
      prompt: this.getText(`skill_alert.${SKILLS[key].name}_prompt`),
      value: Number(player().attributes[SKILLS[key].value] ?? 0) + SKILLS[key].gain * (this.added[key] ?? 0),
      locked: fightsLocked && FIGHT_SKILLS.includes(key),
      actions: listOf(skills[`${key}_action`]).map((action) => this.button(action, left)),
    }));
    $('#alert_user_skill_points').text(left);
    this.$el.html(this.markup('skill_alert_template', 'skill_alert', { rows, low_fight: this.balance.low_fight }));
  }

  private button({ type, text, class: color, disabled }: SkillAction, left: number): object {
    const { key, times, cost } = parse(type);
    const { lesson } = this;
    const taught = !lesson || (lesson === key && times === 1);
    // Red is the server's word for a button that is on.
    const look = color === 'red' ? 'moss' : `${color}-button`;
    const id = `skill-${type}${lesson === key ? '-ftue' : ''}-action`;
    return { id, type, text, look, disabled: flagIn(disabled) || !taught || cost > left, glows: lesson && taught };
  }
}

function parse(type: SkillAction['type']): { key: SkillKey; times: number; cost: number } {
  const [key, size] = type.split('-') as [SkillKey, 'min' | 'max'];
  const times = size === 'max' ? 5 : 1;
  return { key, times, cost: SKILLS[key].cost * times };
}
