// The information over the boss's picture: name, clock, health, and the header of a raid.

import type { VarsOf } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { ZEPImageManager } from '../../plugins';
import { flagIn, isEmpty, listOf, type Numeric, numberIn, percentOf } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import type { GuildStanding, RaidHeader } from '../answers';
import type { RaidBountyStatus } from '../raids/bounties/answers';
import { type BossBattleData, clockId, type RaidParty, themeOf } from '../record';
import { BOUNTY_ICONS, medalOf } from '../symbols';

/** Shortens a number as in the list of bosses, because seven digits don't fit. */
const short = (value?: Numeric): string => `${OrrinMobile.formatNumber(value ?? 0)}`;
const comma = (number: unknown): string => OrrinMobile.commaSplitNumber(Math.round(numberIn(number)));

export function battleInfoVars(record: BossBattleData): VarsOf<'boss_battle_details_template'> {
  const { name, lvl, src_lg, dsrc_lg = src_lg, att, def, theme, health, timer, ts, hlp_req } = record;
  const texts = themeOf(record);
  const party = record.type === 'raid' && record.raid_object;
  return {
    name: [name, theme && texts.boss_title_string].filter(Boolean).join(' '),
    lvl,
    src_lg,
    dsrc_lg,
    done_img: texts.done_img || ZEPImageManager.getImagePath('dead_boss'),
    is_still: OrrinMobile.shouldDisableAnimations(),
    strength: !party && !listOf(record.locked || []).length && { att: short(att), def: short(def) },
    health: health && { ...healthVars(health), icon: texts.boss_health_icon },
    party: party && { ...partyVars(party), icon: texts.party_health_icon, word: texts.party_health_string },
    clock: timer && { id: clockId(record), ts: ts ?? '' },
    hlp_req,
    is_raid: party,
  };
}

/** The server may leave out numbers that are 0 when the boss is dead. */
const healthVars = ({ hp = 0, max = 0, rate = 0 }: Partial<NonNullable<BossBattleData['health']>>) => ({
  text: `${hp} / ${max}`,
  rate,
});

function partyVars({ owner_alias, defense, max_defense }: RaidParty): object {
  return { owner_alias, hp: comma(defense), max: comma(max_defense), rate: percentOf(defense, max_defense) };
}

/** Updates the health bars after an action. */
export function showHealth(view: ZEPView, { health, raid_object, hlp_req }: BossBattleData): void {
  if (health) {
    const { text, rate } = healthVars(health);
    view.$('#hp_boss_qty').text(text);
    view.$('#hp_boss_progress').siblings('i').addBack().css('width', `${rate}%`);
  }
  if (raid_object) {
    const { defense, max_defense } = raid_object;
    view.$('#hp_raid_qty').text(`${comma(defense)}/${comma(max_defense)}`);
    view.$('#hp_raid_progress').css('width', `${percentOf(defense, max_defense)}%`);
  }
  if (hlp_req) {
    const reward = view.$('#boss_kill_reward').text(`${hlp_req.percent}%`);
    reward.parent().toggleClass('text-moss', flagIn(hlp_req.complete) ?? false);
  }
}

export function drawRaidHeader(view: ZEPView, record: BossBattleData, extras: RaidHeader): void {
  const { raid_shop, raid_bounty, faction_raids } = extras;
  const vars = {
    guild: faction_raids && flagIn(faction_raids.has_faction) && guildVars(faction_raids, record.is_faction_raid_boss),
    tokens: !isEmpty(raid_shop) && { ...raid_shop, show_boost: Number(raid_shop.token_boost) > 0 },
    bounties: !isEmpty(raid_bounty) && bountyVars(listOf(raid_bounty.types)),
  };
  view.$('#boss_raid_header').html(view.markup('boss_battle_raid_details_template', ['boss', 'guild_raids'], vars));
}

function guildVars({ leaderboard_data, faction_raid_progress }: GuildStanding, is_guild_raid?: boolean): object {
  const { rank, curr_faction_row_data } = leaderboard_data ?? {};
  const { actions, summon_actions_threshold, bank, kills } = faction_raid_progress ?? {};
  return {
    rank,
    medal: medalOf(rank),
    tag: curr_faction_row_data?.f_tag,
    kills,
    bank,
    is_guild_raid,
    actions,
    summon_actions_threshold,
    rate: percentOf(actions, summon_actions_threshold),
  };
}

const bountyVars = (types: RaidBountyStatus[]): object => ({
  can_collect: types.some(({ can_collect }) => flagIn(can_collect)),
  types: types.map(({ type, can_collect, tier_name }) => ({
    icon: BOUNTY_ICONS[type],
    colour: flagIn(can_collect) ? tier_name : '',
  })),
});
