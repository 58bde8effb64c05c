import type { SisterGameAnswer } from '../../src/game/profiles/answers';
import { answers, extendAnswers } from '../answers';
import { isClanFull, makeAllies } from '../social/invites';
import { createStore } from '../world';
import { escapeHtml } from '../world/escape-html';
import { armRecord, type ItemId } from '../world/items';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { giveVanity, VANITY, wear } from '../world/wardrobe';

/** Players of this level count as players of the sister game. New players would only be confused by it. */
const MIN_LEVEL = 50;
const REWARD: ItemId = 'ring';
const BADGE = VANITY.find(({ tapClass }) => tapClass);
const FRIEND_NAMES: Partial<Record<string, string>> = { Ylva: 'Yrsa of the Tolls', 'Thora of the Mire': 'Mirewife' };
const nameThere = ({ name, isNeighbour }: Player) => (isNeighbour ? FRIEND_NAMES[name] : undefined);

const sisterGameOf = createStore((_player: Player) => ({ isTold: false, hasCollected: false }));

/** Whether the player hasn't been told about the sister game yet. */
export const hasNews = (player: Player): boolean => player.level >= MIN_LEVEL && !sisterGameOf(player).isTold;

export const sisterGame = [
  ...extendAnswers({
    mobile_network_updates: ({ player }) => {
      if (!hasNews(player) || !BADGE) return {};
      sisterGameOf(player).isTold = true;
      giveVanity(player, BADGE.id);
      wear(player, BADGE);
      return { response: { check_sister_game_result: { txn: true, checked: true, key: 'og_kv' } } };
    },
  }),
  ...answers({
    'get_kv_reward_data/': ({ world, player }): SisterGameAnswer => ({
      stats: { kills: 214, days_played: 731, jobs: 5820, fights_won: 1204, bounties: 31, fights_lost: 977, deaths: 88 },
      friends: {
        list: world.neighbours.flatMap((neighbour) => {
          const kv_name = nameThere(neighbour);
          const { id, name, picture, level } = neighbour;
          return kv_name ? [{ u_id: id, name, image: picture, level, kv_name }] : [];
        }),
      },
      reward: { list: [rewardRecord()], ...collected(player) },
    }),
    'collect_kv_reward/': ({ player }) => {
      const { msg } = collected(player);
      if (msg) return refusal(msg);
      sisterGameOf(player).hasCollected = true;
      player.gainItem(REWARD);
      return { txn: true, msg: 'You have your old arm ring back. It still fits!' };
    },
    'add_kv_friend/:player': ({ world, player }, id) => {
      const friend = world.players.get(Number(id));
      if (!friend || !nameThere(friend)) return refusal("We couldn't find this player.");
      if (player.allies.has(friend)) return refusal(`${escapeHtml(friend.name)} is already in your clan.`);
      if (isClanFull(player)) return refusal('Your clan is full.');
      makeAllies(player, friend);
      return { txn: true };
    },
  }),
];

const collected = (player: Player): { can_collect: boolean; msg?: string } =>
  sisterGameOf(player).hasCollected
    ? { can_collect: false, msg: "You've already collected this reward." }
    : { can_collect: true };

function rewardRecord() {
  const { name, src: image, att: atk, def } = armRecord(REWARD);
  return { name, image, qty: 1, is_item: true, atk, def };
}
