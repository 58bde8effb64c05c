import { BaseWarsChooser, type ChooserTexts } from '../../family/chooser/base-wars-chooser';

/** An attack takes as many war tokens as stamina. */
export class FactionWarsChooserView extends BaseWarsChooser {
  protected texts(): ChooserTexts {
    const { min, max } = this.framework.config('faction_wars.stamina');
    const say = (key: 'choose_your_attack' | 'cost' | 'to' | 'war_tokens' | 'stamina' | 'how_many' | 'and' | 'save') =>
      this.getText(`faction_wars.${key}`);
    const range = `${min} ${say('to')} ${max}`;
    return {
      title: say('choose_your_attack'),
      name: this.getText('faction_wars.war_attack'),
      costs: [`${say('cost')} ${range} ${say('war_tokens')}`, `${range} ${say('stamina')}`],
      question: `${say('how_many')} ${say('war_tokens')} ${say('and')} ${say('stamina')}?`,
      done: say('save'),
    };
  }
}
