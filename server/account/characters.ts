import type {
  CharacterChoices,
  Character as CharacterRecord,
  ChosenCharacter,
} from '../../src/game/account/characters/answers';
import texts from '../../src/game/account/characters/texts.en.json';
import { answers, extendAnswers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { finishStage } from '../tutorial';
import { payFavorPoints } from '../world/favor-points';
import { addToRecord, type Player } from '../world/player';
import { refusal } from '../world/refusal';

/**
 * Strengths of each type: seconds until the next point of Energy and Health, and additional coins from adventures in
 * percent.
 */
const TYPES = {
  1: { energy: 150, health: 60, gold: 0, perk: 'You get Energy back every 2.5 minutes, not every 3.' },
  2: { energy: 180, health: 60, gold: 10, perk: 'Adventures pay 10% more coins. Nobody asks how.' },
  3: { energy: 180, health: 45, gold: 0, perk: 'You get Health back every 45 seconds, not every minute.' },
};

interface Character {
  id: number;
  type: keyof typeof TYPES;
  name: string;
  picture: string;
  /** Player level required to choose the character. */
  level?: number;
}

/** The first word of each picture is the colour of the character's type. */
const CHARACTERS: Character[] = [
  { id: 1, type: 1, name: 'Bersi Salt-Beard', picture: 'moss_pirate_captain' },
  { id: 2, type: 2, name: 'Brother Finn', picture: 'frost_monk_face' },
  { id: 3, type: 3, name: 'Hrolf Twice-Dead', picture: 'ember_barbarian' },
  { id: 4, type: 1, name: 'Asa Moonwake', picture: 'moss_woman_elf_face' },
  { id: 5, type: 2, name: 'Orm Greyhat', picture: 'frost_wizard_face' },
  { id: 6, type: 3, name: 'Ulf Iron-Brow', picture: 'ember_dwarf_face' },
  { id: 7, type: 3, name: 'Bodil Bear-Cloak', picture: 'ember_bear_head', level: 10 },
];

/** Price of another character in Favor Points. The first one is free. */
const PRICE = 25;
const STAGE = 'char_select';

const mustChoose = ({ extraFields }: Player): boolean => extraFields.ftue_key === STAGE;
/** Beginners can choose again: they may have reloaded the page before it learned about their first choice. */
const hasChosen = ({ extraFields }: Player): boolean => Boolean(extraFields.char_id && !extraFields.ftue_key);
const priceFor = (player: Player): number => (hasChosen(player) ? PRICE : 0);
addToRecord((player) => ({ char_sel: mustChoose(player) ? 1 : false }));

export const characters = [
  ...extendAnswers({ 'load_user/': ({ player }) => (mustChoose(player) ? { char_data: choicesFor(player) } : {}) }),
  ...answers({
    'load_char_select/': ({ player }) => ({ char_data: { ...choicesFor(player), close: true } }),
    'do_char_select/:character': ({ player }, id) => choose(player, Number(id)),
  }),
];

/** Returns the characters that the player can choose. */
export const charactersFor = (player: Player): { id: number; img: string }[] =>
  CHARACTERS.filter(({ level = 0 }) => level <= player.level).map(({ id, picture }) => ({
    id,
    img: pictureOf(picture),
  }));

function choose(player: Player, id: number): ChosenCharacter {
  const character = CHARACTERS.find((each) => each.id === id);
  if (!character) return refusal("This character doesn't exist.");
  const { name, type, level = 0, picture } = character;
  if (hasChosen(player) && player.extraFields.char_id === id) return refusal(`You're already ${name}.`);
  if (player.level < level) return refusal(`You can choose ${name} from level ${level} on.`);
  const paid = payFavorPoints(player, priceFor(player));
  if (!paid.txn) return paid;

  const { energy, health, gold } = TYPES[type];
  player.energy.setStep(energy);
  player.health.setStep(health);
  player.bonusGold = gold;
  player.picture = pictureOf(picture);
  player.extraFields.char_id = id;
  finishStage(player, STAGE);
  // The page shows the header once it learns this.
  player.oneTimeFields.char_sel = false;
  return { txn: true };
}

const choicesFor = (player: Player): CharacterChoices => ({
  char_items: CHARACTERS.map((character) => record(player, character)),
  // The screen needs a selected character from the start.
  sel: player.extraFields.char_id ?? 1,
});

function record(player: Player, { id, type, name, picture, level = 0 }: Character): CharacterRecord {
  const { energy, health, perk } = TYPES[type];
  const isChosen = player.extraFields.char_id === id;
  const isLocked = player.level < level;
  return {
    id: String(id),
    type,
    name,
    src: pictureOf(picture),
    cost: isChosen ? 0 : priceFor(player),
    locked: isLocked ? `Level ${level}` : undefined,
    action: { class: 'red-button', text: isChosen ? 'Chosen' : texts.char.select, disabled: isChosen || isLocked },
    attr: [
      { icon: 'icon-energy text-frost', title: 'Energy', val: clock(energy) },
      { icon: 'icon-stamina text-moss', title: 'Stamina', val: clock(player.stamina.step) },
      { icon: 'icon-health text-blood', title: 'Health', val: clock(health) },
    ],
    perks_enabled: true,
    perks: [{ desc: perk }],
  };
}

const pictureOf = (picture: string): string => `${PICTURES}people/${picture}.png`;
const clock = (seconds: number): string => `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
