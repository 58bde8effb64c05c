// Variables for the panel with the result of an action or a victory.

import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import { type Amount, amount, gainsOf, itemTile, medicMarkup } from '../../shell';
import { flagIn, listOf, type Numeric, numberIn } from '../../views/server-values';
import type { BossActionResponse } from '../answers';
import { type BossBattleData, hasContributed } from '../record';

const responseTexts = () => ZEPLanguage.getDictionary('fight_response');

export function actionVars(response: BossActionResponse, joined: string): object {
  const { stam, energy, dam, heal, theme_string, inv_out, personal_medic } = response;
  const texts = responseTexts();
  const [best, ...others] = listOf(inv_out);
  return {
    hit: stam !== undefined && { msg: theme_string || texts.dealt, dam: formatAmount(dam ?? 0) },
    healed: energy !== undefined && { msg: theme_string || texts.healed, heal: formatAmount(heal ?? 0) },
    joined: joined && texts.joined?.replace('%s', joined),
    gains: gains(response),
    best: best && itemTile(best),
    others: others.map(({ name, qty = 1 }) => ({ name, qty })),
    medic_html: personal_medic && medicMarkup(personal_medic),
    is_moving: !OrrinMobile.shouldDisableAnimations(),
  };
}

/** Returns a number such as "3rd", or an empty text if it ends in 1. */
export function placeText(num: Numeric | undefined): string {
  const place = Math.trunc(Number(num));
  return !place || place % 10 === 1 ? '' : `${place}${OrrinMobile.getOrdinalSuffix(place)}`;
}

function gains(response: BossActionResponse): Amount[] {
  const { cash, xp, gps, raid_shop, stam, energy, hp, raid_health_loss: party } = response;
  const texts = responseTexts();
  const icon = party === undefined ? '' : response.theme_party_health_icon || 'icon-clan';
  const tokens = ZEPLanguage.fetch(Number(raid_shop?.tokens) === 1 ? 'boss.raid_token' : 'boss.raid_tokens');
  return [
    ...gainsOf(
      ['coin', cash],
      ['other', xp, texts.xp],
      ['other', gps, texts.gp],
      ['other', raid_shop?.tokens, tokens],
      ['spent', asLoss(stam), texts.stamina],
      ['spent', asLoss(energy), texts.energy],
    ),
    ...gainsOf(['spent', asLoss(party ?? hp), texts.health]).map((health) => ({ ...health, icon })),
  ];
}

const asLoss = (count: Numeric = 0): number => -Math.abs(numberIn(count));

/** `msg` is the server's message about rewards that were just collected. */
export function victoryVars(record: BossBattleData, msg?: string): object {
  const { name, ttd } = record;
  const texts = responseTexts();
  const { dmg, cash, xp, inv, is_epic } = record.contrib ?? {};
  const defeat = ZEPLanguage.fetch('fight_response.defeat')
    .replace('%time%', `${ttd}`)
    .replace('%dmg%', formatAmount(dmg ?? 0))
    .replace('%name%', () => (/^the /i.test(name) ? name : `The ${name}`));
  const items = listOf(inv);
  return {
    title: hasContributed(record) ? texts.killed : texts.killed_by_others,
    msg: msg || (ttd ? defeat : ''),
    gains: [
      ...(cash && Number(cash) !== 0 ? [amount('coin', formatAmount(cash, texts.coins))] : []),
      ...gainsOf(['other', xp, texts.xp]),
    ],
    found: items.map((item) => ({ ...itemTile(item), rarity: flagIn(is_epic) ? 'epic' : 'common' })),
    is_moving: !OrrinMobile.shouldDisableAnimations(),
  };
}

/** Formats an amount with its unit. Leaves it unchanged if the server has already added a unit. */
const formatAmount = (count: Numeric, unit = ''): string =>
  /[a-z]/i.test(`${count}`) ? `${count}` : `${OrrinMobile.commaSplitNumber(count)} ${unit}`.trim();
