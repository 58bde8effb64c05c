/*
 * Prepares a guild's quests for the template, giving each row its colour, percentage, image and
 * helpers. Locked quests override what the server reports: they are grey, stand at 0 and list no
 * helpers.
 */
import { faceOf } from '../../shell';
import { flagIn, isTruthy, listOf, numberIn } from '../../views/server-values';
import type { GuildQuest, GuildQuests } from './answers';

const COLOURS: Partial<Record<string, string>> = { complete: 'moss', locked: 'grey' };

/** Returns the rows of a guild's quests. Complete quests show 100%, even if their progress is below the goal. */
export const questRows = ({ quests }: GuildQuests): object[] =>
  listOf(quests).map((quest) => {
    const { state = '', progress, goal, rewards, contrib, my_actions } = quest;
    const locked = flagIn(quest.locked);
    // Marks complete quests whose numbers disagree: 7 of 10 with the state 'complete' shows 100,
    // not the reported 70.
    const isShownComplete = state === 'complete' && numberIn(progress) < numberIn(goal);
    return {
      ...quest,
      colour: COLOURS[locked ? 'locked' : state] ?? 'gold',
      percent: locked ? 0 : isShownComplete ? 100 : Math.min(100, numberIn(quest.percent)),
      isShownComplete,
      my_actions: numberIn(my_actions) > 0 && my_actions,
      image: listOf(rewards)[0]?.image,
      helpers: !locked && isTruthy(quest.has_contrib) && listOf(contrib).map(helperOf(quest)),
    };
  });

/**
 * Takes the quest first, so that `map` can call the result for each helper and every one carries
 * the quest's goal.
 */
const helperOf =
  ({ goal }: GuildQuest) =>
  (helper: NonNullable<GuildQuest['contrib']>[number]) => ({
    ...helper,
    goal,
    ...faceOf({ name: helper.contrib_name, src: helper.contrib_img }),
  });
