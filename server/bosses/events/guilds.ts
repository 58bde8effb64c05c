// Guild raids. No player is in a guild yet: they see how the others do.
import type { FactionRaidRankRow, FactionRaidReward } from '../../../src/game/bosses/raids/guild-raids/answers';
import { answers } from '../../answers';
import { PICTURES } from '../../hosts/addresses';
import { HOUR, now, WEEK } from '../../world/clock';
import { armRecord, type ItemId } from '../../world/items';
import { attackOf, pictureOf, raidOfWeek } from '../bosses';
import { addRaidEvent } from '../raid-events';

const FIRST = ['Ash', 'Bone', 'Crow', 'Drift', 'Ember', 'Frost', 'Gale', 'Hollow'];
const LAST = ['Wardens', 'Oars', 'and Sons', 'Market'];
const PAGE = 12;
const SHOWN = 3;
/** From which place on, and what it brings. */
const BRACKETS: { range: string; items: ItemId[] }[] = [
  { range: '1 - 3', items: ['icicle', 'snowball'] },
  { range: '4 - 10', items: ['doorknob'] },
  { range: '11 - 32', items: ['drum'] },
];

/** Each kills at its own pace. */
function ranking(): FactionRaidRankRow[] {
  const raced = now() % WEEK;
  const names = FIRST.flatMap((first) => LAST.map((last) => `${first} ${last}`));
  return names
    .map((f_name, index) => ({
      f_id: 500 + index,
      f_name,
      f_image_url: `${PICTURES}guilds/${f_name.split(' ')[0]?.toLowerCase()}.png`,
      kills: Math.floor(raced / ((2 + ((index * 7) % 31)) * HOUR)),
    }))
    .sort((one, other) => other.kills - one.kills)
    .map((row, index) => ({ ...row, rank: index + 1 }));
}

const reward = (id: ItemId): FactionRaidReward => {
  const { name, src: image, att, def } = armRecord(id);
  return { type: 'item', display_data: { name, image, att, def } };
};

addRaidEvent({
  list: () => ({
    faction_raids: {
      leaderboard_preview_data: ranking()
        .slice(0, SHOWN)
        .filter(({ kills }) => kills),
      leaderboard_update_disclaimer_lang: 'Counted whenever somebody looks.',
      locked_data: {
        boss_name: raidOfWeek().name,
        boss_image: pictureOf(raidOfWeek(), true),
        boss_attack: attackOf(raidOfWeek()),
        no_faction: true,
      },
    },
  }),
});

function pageWith(number: number) {
  const rows = ranking();
  const page = Number.isInteger(number) && number > 0 ? number : 1;
  return { page, rows: rows.slice((page - 1) * PAGE, page * PAGE), has_more_pages: rows.length > page * PAGE };
}

export const guildRaids = answers({
  get_faction_raids_leaderboard: () => pageWith(1),
  'get_faction_raids_leaderboard/:page': (_request, page) => pageWith(Number(page)),
  get_faction_raids_reward_info_modal: () => ({
    desc: 'Paid to each member at the end of the week.',
    faction_raid: { has_faction: false },
    bracket_tiers: Object.fromEntries(
      BRACKETS.map(({ range, items }, index) => [index, { range, rewards: items.map(reward) }]),
    ),
  }),
  collect_faction_raid_reward: () => ({ txn: false, msg: 'Your guild would have to have won something first.' }),
});
