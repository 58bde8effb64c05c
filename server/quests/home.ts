import { extendAnswers } from '../answers';
import { progressIn, questProgressOf, timesDone } from './rules';

export const questsAtHome = extendAnswers({
  'load_home_new/': ({ player }) => {
    const { place } = questProgressOf(player);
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
