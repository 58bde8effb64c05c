// What the panel of a battle says after an action or a victory.

import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import { type Amount, amount, gainsOf, itemTile, medicMarkup } from '../../shell';
import { flagIn, listOf, type Numeric, numberIn } from '../../views/server-values';
import type { BossActionResponse } from '../answers';
import { type BossBattleData, hasPart } from '../record';

const texts = () => ZEPLanguage.getDictionary('fight_response');

export function actionVars(response: BossActionResponse, joined: string): object {
  const { stam, energy, dam, heal, theme_string, inv_out, personal_medic } = response;
  const words = texts();
  const [best, ...others] = listOf(inv_out);
  return {
    hit: stam !== undefined && { text: theme_string || words.dealt, dam: inWords(dam ?? 0) },
    healed: energy !== undefined && { text: theme_string || words.healed, heal: inWords(heal ?? 0) },
    joined: joined && words.joined?.replace('%s', joined),
    gains: gains(response),
    best: best && itemTile(best),
    others: others.map(({ name, qty = 1 }) => ({ name, qty })),
    medic_html: personal_medic && medicMarkup(personal_medic),
    is_moving: !OrrinMobile.shouldDisableAnimations(),
  };
}

/** "3rd", but nothing for a place that ends in 1. */
export function placeText(num: Numeric | undefined): string {
  const place = Math.trunc(Number(num));
  return !place || place % 10 === 1 ? '' : `${place}${OrrinMobile.getOrdinalSuffix(place)}`;
}

function gains(response: BossActionResponse): Amount[] {
  const { cash, xp, gps, raid_shop, stam, energy, hp, raid_health_loss: party } = response;
  const words = texts();
  const icon = party === undefined ? '' : response.theme_party_health_icon || 'icon-clan';
  const tokens = ZEPLanguage.fetch(Number(raid_shop?.tokens) === 1 ? 'boss.raid_token' : 'boss.raid_tokens');
  return [
    ...gainsOf(
      ['coin', cash],
      ['other', xp, words.xp],
      ['other', gps, words.gp],
      ['other', raid_shop?.tokens, tokens],
      ['spent', lost(stam), words.stamina],
      ['spent', lost(energy), words.energy],
    ),
    ...gainsOf(['spent', lost(party ?? hp), words.health]).map((health) => ({ ...health, icon })),
  ];
}

const lost = (count: Numeric = 0): number => -Math.abs(numberIn(count));

/** `msg` is what the server says about the rewards that were just collected. */
export function victoryVars(record: BossBattleData, msg?: string): object {
  const { name, ttd } = record;
  const words = texts();
  const { dmg, cash, xp, inv, is_epic } = record.contrib ?? {};
  const defeat = ZEPLanguage.fetch('fight_response.defeat')
    .replace('%time%', `${ttd}`)
    .replace('%dmg%', inWords(dmg ?? 0))
    .replace('%name%', () => (/^the /i.test(name) ? name : `The ${name}`));
  const items = listOf(inv);
  return {
    title: hasPart(record) ? words.killed : words.killed_by_others,
    msg: msg || (ttd ? defeat : ''),
    gains: [
      ...(cash && Number(cash) !== 0 ? [amount('coin', inWords(cash, words.coins))] : []),
      ...gainsOf(['other', xp, words.xp]),
    ],
    found: items.map((item) => ({ ...itemTile(item), rarity: flagIn(is_epic) ? 'epic' : 'common' })),
    is_moving: !OrrinMobile.shouldDisableAnimations(),
  };
}

/** The server may have written the unit already. */
const inWords = (count: Numeric, unit = ''): string =>
  /[a-z]/i.test(`${count}`) ? `${count}` : `${OrrinMobile.commaSplitNumber(count)} ${unit}`.trim();
