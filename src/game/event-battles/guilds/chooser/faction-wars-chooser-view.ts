import { BaseWarsChooser, type ChooserTexts } from '../../family/chooser/base-wars-chooser';

/** Each attack costs as many war tokens as stamina. */
export class FactionWarsChooserView extends BaseWarsChooser {
  protected texts(): ChooserTexts {
    const { min, max } = this.framework.config('faction_wars.stamina');
    const textOf = (
      key: 'choose_your_attack' | 'cost' | 'to' | 'war_tokens' | 'stamina' | 'how_many' | 'and' | 'save',
    ) => this.getText(`faction_wars.${key}`);
    const range = `${min} ${textOf('to')} ${max}`;
    return {
      title: textOf('choose_your_attack'),
      name: this.getText('faction_wars.war_attack'),
      costs: [`${textOf('cost')} ${range} ${textOf('war_tokens')}`, `${range} ${textOf('stamina')}`],
      question: `${textOf('how_many')} ${textOf('war_tokens')} ${textOf('and')} ${textOf('stamina')}?`,
      done: textOf('save'),
    };
  }
}
