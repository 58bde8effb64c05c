import type { Rival, RivalPage, RivalsAnswer } from '../../src/game/fights/rivals/answers';
import { answers } from '../answers';
import { fromNow } from '../world/clock';
import { addToHistory } from '../world/history';
import type { Player } from '../world/player';
import { areApart, type Feud, feudsOf, feudWith, haveFought, isShunned, remember } from './feuds';
import { areAtPeace, isUndead, NOBODY, otherWith, refuse } from './opponents';
import { opponentRecord } from './records';
import { fightStatsOf, whenFought } from './rules';

const PAGE = 6;
/** Health that a slap takes. */
const SLAP = 1;

whenFought(remember);

export const rivals = answers({
  load_rivals: ({ player }) => firstPage(player),
  'load_rivals/top_rivals': ({ player }) => firstPage(player),
  'load_rivals/top_rivals/:page': ({ player }, page) => ({ ...pageOf(player, Number(page)), last_page: Number(page) }),

  'hide_show_rival/:shown/:rival': ({ world, player }, shown, id) => {
    const rival = world.players.get(Number(id));
    if (rival) feudWith(player, rival).folded = shown === '0';
    return {};
  },

  'do_punch_target/:target': ({ world, player }, id) => {
    const target = otherWith(world, player, id);
    if (!target) return refuse(NOBODY);
    if (areAtPeace(player, target)) return refuse('Allies leave each other in peace.');
    if (areApart(player, target)) return refuse(`${target.name} keeps out of reach.`);
    if (!player.stamina.spend(1)) return refuse('Your arm is too tired for that.');
    if (!isUndead(target)) target.health.spend(SLAP);
    fightStatsOf(player).slap = SLAP;
    addToHistory(target, { type: 'raid', title: 'Slap', text: `${player.name} has slapped you.`, other: player });
    return { response: { txn: true, msg: `That was heard as far as the harbour. ${target.name} won't forget it.` } };
  },
});

const firstPage = (player: Player): RivalsAnswer => ({ ...pageOf(player, 1), blacklist_enabled: true });

function pageOf(player: Player, page: number): Omit<RivalPage, 'last_page'> {
  const all = feudsOf(player, haveFought);
  const rivals = all.slice((page - 1) * PAGE, page * PAGE).map((feud) => record(player, feud));
  return { rivals, ...(page * PAGE < all.length && { next_page: page + 1 }) };
}

function record(player: Player, [rival, feud]: [Player, Feud]): Rival {
  const opponent = opponentRecord(rival);
  return {
    ...opponent,
    psrc: rival.picture,
    act: opponent.act && !areApart(player, rival) && !areAtPeace(player, rival),
    rival: true,
    hide: feud.folded,
    atk_hist: `You won ${feud.won}, they won ${feud.lost}.`,
    atk_time: `Last fight ${fromNow(feud.last)}.`,
    blacklist_enabled: true,
    blacklisted: isShunned(feud),
    blacklisted_us: isShunned(feudWith(rival, player)),
    blacklisted_lang: `${rival.name} wants no more of you.`,
  };
}
