import { adds } from '../answers';
import { journal, progressIn, timesDone } from './rules';

export const questsAtHome = adds({
  'load_home_new/': ({ player }) => {
    const { place } = journal(player);
    const done = place.quests.filter((quest) => timesDone(player, quest) >= place.times);
    return {
      location: {
        loc_name: place.name,
        loc_cnt: place.quests.length,
        loc_complete: done.length,
        loc_prog: progressIn(player, place),
      },
    };
  },
});
