import { answers } from '../answers';
import { createStore } from '../world';
import { addToRecord, type Player } from '../world/player';

const FROM_LEVEL = 11;
const survey = createStore((_player: Player) => ({ isOver: false }));

addToRecord((player) => ({ render_nps: player.level >= FROM_LEVEL && !survey(player).isOver }));

export const surveys = answers({
  'submit_nps_survey/': ({ player, text }) => {
    survey(player).isOver = true;
    return { values: { rating: text('rating') } };
  },
  'skip_nps_survey/': ({ player }) => {
    survey(player).isOver = true;
    return {};
  },
});
