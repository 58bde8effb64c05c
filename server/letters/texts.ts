import type { CannedReplies } from '../../src/game/chat/inbox/answers';

/** Phrases for public letters. */
export const REPLIES: CannedReplies = {
  Greetings: ['Good winds!', 'Well met.', 'Sleep well, with one eye open.'],
  'After a Fight': ['Well fought.', 'That was my good axe.', 'Same time tomorrow?', 'My cousin will hear of this.'],
  Company: ['Join my clan!', 'Bring soup.', 'There is a free chair at my fire.'],
};
/** Number of phrases that fit into one letter. */
const MAX_PHRASES = 3;

const groups = Object.values(REPLIES).map((texts) => Object.values(texts));

/**
 * Returns the text for the chosen phrases. "1,0:2,1" stands for the first phrase of the second group and the second one
 * of the third. Unknown phrases are left out.
 */
export function readChoice(choice: string): string {
  const chosen = choice.split(':').slice(0, MAX_PHRASES);
  const texts = chosen.map((place) => {
    const [group, entry] = place.split(',').map(Number);
    return groups[group ?? -1]?.[entry ?? -1];
  });
  return texts.filter(Boolean).join('  ');
}

/** Letters with which neighbours answer. */
export const NEIGHBOUR_ANSWERS = [
  'I have read your letter to the goats. They would like to hear more.',
  'Agreed. If it goes wrong, it was your idea.',
  'Your letter was wet. I could read "axe" and "please". The answer is yes.',
  'Come by when the tide is out. I will be the one under the boat.',
  'I have asked my mother. She says no, but you may ask her yourself.',
];

/** Letters for new players. */
export const FIRST_LETTERS = {
  ally: 'You left your shield in my boat. The boat left without me. We should talk.',
  invitation: 'I have five chairs at my fire and four behinds. Will you join my clan?',
};
