/** Seconds between two messages of neighbours. */
export const MESSAGE_INTERVAL = 30;
/** Number of messages that are already in the room when the server starts. */
export const EARLIER_MESSAGES = 5;

/** Messages of neighbours in the world's room. After the last message, the first one follows again. */
export const WORLD_MESSAGES: [name: string, text: string][] = [
  ['Old Tove', 'who has seen my kettle?'],
  ['Halvard Two-Axes', 'the one with the soup in it?'],
  ['Old Tove', 'it had soup in it this morning'],
  ['Halvard Two-Axes', 'then I have not seen it'],
  ['Sigrun Ashborn', 'raid is open, need 20 more axes at the gate'],
  ['Brother Odd', 'I have an oar'],
  ['Sigrun Ashborn', '19 more axes'],
  ['Thora of the Mire', 'who took the ladle? The soup is asking.'],
  ['Little Bjarke', 'it is a helmet now. A good one.'],
  ['Ketil Half-Hand', 'high five to all who were there yesterday'],
  ['Ylva', 'half'],
  ['Gudrid Far-Sail', 'we sail at dawn. Bring your own oar, and one for Odd.'],
  ['Brother Odd', 'I had an oar'],
  ['Asmund the Late', 'am I too late for yesterday?'],
  ['Eyvind Crowfeeder', 'the crows want to know who cooks today'],
  ['Thora of the Mire', 'tell the crows it is soup'],
  ['Eyvind Crowfeeder', 'they are leaving'],
  ['Ragna the Bold', 'something large is breathing behind the barn. Mine or yours?'],
  ['Ylva', 'does it have a bell?'],
  ['Ragna the Bold', 'it has my bell'],
];

/** Answers of neighbours to players. */
export const NEIGHBOUR_ANSWERS = [
  'that is what my goat said',
  'louder, the wind took half of it',
  'agreed. What was it about?',
  'I will tell the others when they wake up',
  'there is soup, if that helps',
  'I would have said it with an axe',
  'somebody write this down. Not Odd.',
];

/** Earlier messages in the neighbours' groups, by the group's name. */
export const GROUP_MESSAGES: Record<string, [name: string, text: string][]> = {
  'Five chairs, four behinds': [
    ['Old Tove', 'one chair is still free. It is the one with three legs.'],
    ['Sigrun Ashborn', 'it had four yesterday'],
    ['Brother Odd', 'I needed something to row with'],
  ],
  'Nobody tells Odd': [
    ['Ylva', 'he is looking for his oar again'],
    ['Old Tove', 'it stirs so well'],
  ],
  Soup: [['Thora of the Mire', 'today: soup']],
};
