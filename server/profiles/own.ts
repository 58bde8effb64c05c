import type { OwnProfileAnswer, StatSection } from '../../src/game/profiles/answers';
import { answers } from '../answers';
import { fightStatsOf } from '../fights/rules';
import { clanSize } from '../world/allies';
import { DAY, now } from '../world/clock';
import type { Player } from '../world/player';
import { circleOf } from './contracts';
import { hasNewVanity, showWardrobe } from './dressing';
import { lifetimeStatsOf } from './lifetime-stats';
import { hasNews } from './sister-game';
import { trophyCase } from './trophies';

export const own = answers({
  'load_profile_view/profile': ({ player }) => page(player),
  'load_profile_view/vanity': ({ player }) => ({ ...showWardrobe(player), ...page(player), battle_pass_enabled: true }),
  'load_profile_view/stats': ({ player }) => page(player),
});

function page(player: Player): OwnProfileAnswer {
  const { guild, since, level } = player;
  const days = Math.floor((now() - since) / DAY);
  return {
    profile: {
      desc: `Level ${level}`,
      acct_age: days ? `Afloat for ${days} day${days > 1 ? 's' : ''}` : 'Afloat since today',
      faction: guild && { tag: guild.tag },
      cnt: clanSize(player),
      contracts: circleOf(player),
    },
    trophy_case: trophyCase(player),
    profile_stats_tab: { show_stats: true, stat_sections: statistics(player) },
    profile_vanity_tab: { show_vanity: true, has_new_vanity: hasNewVanity(player) },
    ...(hasNews(player) && { network_updates: true }),
  };
}

function statistics(player: Player): StatSection[] {
  const { wins, losses, kills } = fightStatsOf(player);
  const { adventures, energy, finds, stars, bosses, raids, help, boosts } = lifetimeStatsOf(player);
  const formatted = (stats: Record<string, number>) =>
    Object.entries(stats).map(([name, value]) => ({ name, value: value.toLocaleString('en') }));
  const share = wins + losses && Math.round((100 * wins) / (wins + losses));
  return [
    {
      key: 'fights',
      title: 'Fights',
      sections: [
        {
          stats: formatted({ Won: wins, Lost: losses, 'Knocked out': kills }),
          highlight: { name: 'Win rate', value: `${share}%` },
        },
      ],
    },
    {
      key: 'adventures',
      title: 'Adventures',
      sections: [{ stats: formatted({ Done: adventures, Stars: stars, Found: finds, 'Energy spent': energy }) }],
    },
    {
      key: 'bosses',
      title: 'Bosses',
      sections: [
        { subtitle: 'Killed', stats: formatted({ Alone: bosses, 'In raids': raids }) },
        { subtitle: 'For others', stats: formatted({ 'Times helped': help, 'Boosts used': boosts }) },
      ],
    },
  ];
}
