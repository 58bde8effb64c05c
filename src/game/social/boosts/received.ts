/*
 * Turns the server's answer about boosts into the data a template needs, one section for each
 * entry of `KINDS`. `sectionsOf` gets its rows from `rowsOf`, which picks the list of that kind
 * and brings both forms of entry into the single shape of `rowOf`.
 */
import { OrrinMobile } from '../../application';
import { faceOf, pictureOf } from '../../shell';
import { listOf, type Numeric } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import type { BoostsAnswer } from './answers';
import { BOOST_KINDS, type BoostKind, KINDS, typeOf } from './kinds';

/**
 * Without a time, `age` is that empty value itself and nothing is formatted. The fields of
 * `faceOf` are spread last, so they win over fields of the same name.
 */
const rowOf = (type: Numeric, name: string, from: Numeric, src?: string, time?: Numeric) => ({
  type,
  name,
  from,
  age: time && OrrinMobile.formatTime(time),
  ...faceOf({ name, src: pictureOf({ u_id: from, src }) }),
});

const rowsOf = (answer: BoostsAnswer, kind: BoostKind): object[] =>
  kind === 'attack'
    ? listOf(answer.attack_boosts).map(({ u_id, name, u_img, params }) => ({
        ...rowOf(kind, name, u_id, u_img, params?.expire_ts),
        is_offer: true,
      }))
    : listOf(answer[KINDS[kind].list]).map(({ boost_id, from_user_id, name, u_img, sent_ts }) =>
        rowOf(boost_id, name, from_user_id, u_img, sent_ts),
      );

/** Returns the template's sections, one for each kind: the received boosts, and whether one was used lately. */
export const sectionsOf = (view: ZEPView, answer: BoostsAnswer): object[] =>
  BOOST_KINDS.map((kind) => {
    // `have` and `none` both depend on the rows: with none, `none` is a text, otherwise it is
    // false.
    const rows = rowsOf(answer, kind);
    return {
      kind,
      ...KINDS[kind],
      title: view.getText(`boosts.${kind}_boosts`),
      have: rows.length,
      is_used: answer[KINDS[kind].is_used],
      used: view.getText(`boosts.${kind}_used`),
      rows,
      none: !rows.length && view.getText(`boosts.no_${kind}`),
      ...(kind !== 'attack' && { max: answer.boosts_objects?.[typeOf(kind)]?.max_pending, ask: true }),
    };
  });
