import type { Rival, RivalPage, RivalsAnswer } from '../../src/game/fights/rivals/answers';
import { answers } from '../answers';
import { fromNow } from '../world/clock';
import { escapeHtml } from '../world/escape-html';
import { addToHistory } from '../world/history';
import type { Player } from '../world/player';
import { areSeparated, type Feud, feudsOf, feudWith, haveFought, isBlacklisted, recordFight } from './feuds';
import { areAtPeace, failedResponse, isUndead, otherPlayerWith, UNKNOWN_PLAYER } from './opponents';
import { opponentRecord } from './records';
import { fightStatsOf, onFight } from './rules';

const PAGE_SIZE = 6;
/** Health that a slap takes. */
const SLAP_DAMAGE = 1;

onFight(recordFight);

export const rivals = answers({
  load_rivals: ({ player }) => firstPage(player),
  'load_rivals/top_rivals': ({ player }) => firstPage(player),
  'load_rivals/top_rivals/:page': ({ player }, page) => ({ ...pageOf(player, Number(page)), last_page: Number(page) }),

  'hide_show_rival/:shown/:rival': ({ world, player }, shown, id) => {
    const rival = world.players.get(Number(id));
    if (rival) feudWith(player, rival).isFolded = shown === '0';
    return {};
  },

  'do_punch_target/:target': ({ world, player }, id) => {
    const target = otherPlayerWith(world, player, id);
    if (!target) return failedResponse(UNKNOWN_PLAYER);
    if (areAtPeace(player, target)) return failedResponse("You can't attack your own allies.");
    if (areSeparated(player, target))
      return failedResponse(`You and ${escapeHtml(target.name)} can't attack each other because of the blacklist.`);
    if (!player.stamina.spend(1)) return failedResponse("You don't have enough Stamina.");
    if (!isUndead(target)) target.health.spend(SLAP_DAMAGE);
    fightStatsOf(player).slap = SLAP_DAMAGE;
    addToHistory(target, { type: 'raid', title: 'Slap', text: `${player.name} has slapped you.`, other: player });
    return { response: { txn: true, msg: `What a slap! ${escapeHtml(target.name)} won't forget it.` } };
  },
});

const firstPage = (player: Player): RivalsAnswer => ({ ...pageOf(player, 1), blacklist_enabled: true });

function pageOf(player: Player, page: number): Omit<RivalPage, 'last_page'> {
  const all = feudsOf(player, haveFought);
  const rivals = all.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE).map((feud) => record(player, feud));
  return { rivals, ...(page * PAGE_SIZE < all.length && { next_page: page + 1 }) };
}

function record(player: Player, [rival, feud]: [Player, Feud]): Rival {
  const opponent = opponentRecord(rival);
  return {
    ...opponent,
    psrc: rival.picture,
    act: opponent.act && !areSeparated(player, rival) && !areAtPeace(player, rival),
    rival: true,
    hide: feud.isFolded,
    atk_hist: `You won ${feud.won}, they won ${feud.lost}.`,
    atk_time: `Last fight ${fromNow(feud.lastFight)}.`,
    blacklist_enabled: true,
    blacklisted: isBlacklisted(feud),
    blacklisted_us: isBlacklisted(feudWith(rival, player)),
    blacklisted_lang: `${rival.name} has blacklisted you.`,
  };
}
