import type { Section, TemplateId } from '../../../../framework/names';
import { OrrinMobile, player } from '../../../application';
import { secondsFromNow } from '../../../application/formatting/clock';
import { header } from '../../../application/navigation/screens';
import { ZEPLanguage } from '../../../plugins';
import { type BottomPanelView, showCountdown } from '../../../shell';
import { numberIn } from '../../../views/server-values';
import { ATTRIBUTE_ICONS } from '../attribute-icons';

interface Panel {
  template: TemplateId;
  texts: Section;
  /** Element id of the countdown to the next point. */
  timer: string;
}

const PANELS = {
  energy: { template: 'energy_panel_template', texts: 'energy_panel', timer: 'en_panel_timer' },
  stamina: { template: 'stamina_panel_template', texts: 'stamina_panel', timer: 'st_panel_timer' },
  health: { template: 'health_panel_template', texts: 'heal_panel', timer: 'hp_panel_timer' },
  tokens: { template: 'token_panel_template', texts: 'token_panel', timer: 'fw_token_countdown' },
} as const satisfies Record<string, Panel>;

interface Meter {
  count: number;
  max: number;
  /** Says what the attribute is for, or why it can't be refilled now. */
  note: string;
  /** Seconds until the next point, if one is due. */
  seconds?: number | string | false;
  [more: string]: unknown;
}

/**
 * Draws a panel for an attribute: its value, the countdown to the next point, and the ways to refill it. `refresh` runs
 * at the end of the countdown and should draw the panel again.
 */
export function drawMeter(
  panel: BottomPanelView,
  kind: keyof typeof PANELS,
  { count, max, seconds, ...more }: Meter,
  refresh?: () => void,
): void {
  const { template, texts, timer } = PANELS[kind];
  const isFilling = numberIn(seconds) > 0;
  const amount = [count, max].map(OrrinMobile.commaSplitNumber).join('/');
  panel.drawContent(
    panel.markup(template, ['refill_panel', texts], { ...more, ...ATTRIBUTE_ICONS[kind], amount, timer, isFilling }),
  );
  const done = () => panel.$(`#${timer}_container`).remove();
  if (isFilling) showCountdown(panel, `#${timer}`, secondsFromNow(numberIn(seconds)), { done, refresh });
}

const STATS = { energy: 'en', stamina: 'st', health: 'hp' } as const;

/** Returns the current value, as the header counts it between answers, and whether a refill is sold now. */
export function meterOf(kind: keyof typeof STATS): Meter & { can_buy: boolean } {
  const { framework } = OrrinMobile;
  const { [kind]: stat } = STATS;
  const { texts } = PANELS[kind];
  const user = player();
  const count = header().currentValueOf(stat);
  const max = Number(user.get(`${stat}_max`));
  const cutoff = Number(user.get(`${stat}_cutoff`));
  const isBeginner = kind !== 'health' && Number(user.get('lvl')) <= framework.config('ftue_free_refill_lvl');
  const can_buy = count <= cutoff || (isBeginner && count < max);
  const note = can_buy ? ZEPLanguage.fetch(`${texts}.desc`) : `${ZEPLanguage.fetch(`${texts}.wait`)} ${cutoff}`;
  return { count, max, can_buy, note };
}
