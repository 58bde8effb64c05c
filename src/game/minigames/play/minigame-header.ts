import $ from 'jquery';
import { player } from '../../application';
import { type Gain, Gains } from '../../shell';
import { numberIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import type { Minigame } from '../answers';
import type { MinigameModel } from '../minigame-model';
import { startClocks } from './clocks';

/** The boxes of the header, by the number that they show. */
const BOXES = { num_shots: 'token', offer: 'offer' } as const;
type Numbers = { [K in keyof typeof BOXES]: number };

/** The header of a game: keys or chips, the time until the next one, the remaining time and favor points. */
export class MiniGameHeader {
  private readonly gains = new Gains((key) => `#mg_header_${key}_container`, '#minigame_overlay');
  private shown?: Numbers;

  constructor(private readonly owner: ZEPView<MinigameModel>) {}

  /** Draws the numbers of a newly opened game, without showing differences to the previous one as gains. */
  draw(): void {
    this.shown = undefined;
    this.gains.clear();
    this.update();
  }

  update(): void {
    const { attributes: game } = this.owner.model;
    const { num_shots, shot_label = '' } = game;
    const numbers = { num_shots: numberIn(num_shots), offer: numberIn(game.offer ?? player().get('offer_num')) };
    $('#minigame_key_value').text(numbers.num_shots.toLocaleString('en'));
    $('#minigame_key_label').text(labelOf(game, shot_label));
    $('#minigame_offer_value').text(numbers.offer.toLocaleString('en'));
    startClocks(this.owner);
    $('#faction_wars_tkn_clock_container').toggleClass('invisible', !this.owner.model.endOf('shot_timer'));
    const gains = changes(this.shown, numbers);
    this.shown = numbers;
    if (gains.length) this.gains.show(gains);
  }
}

/** Returns "Key" or "Keys". The label of chips is already a plural. */
const labelOf = ({ game_type, num_shots }: Minigame, label: string): string =>
  label && game_type !== 'high_roller' && numberIn(num_shots) !== 1 ? `${label}s` : label;

function changes(before: Numbers | undefined, after: Numbers): Gain[] {
  if (!before) return [];
  const names = Object.keys(BOXES) as (keyof Numbers)[];
  return names
    .map((name) => ({ key: BOXES[name], change: after[name] - before[name] }))
    .filter(({ change }) => change !== 0);
}
