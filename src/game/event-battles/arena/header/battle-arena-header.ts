import { inlineCard } from '../../../application/navigation/screens';
import { flagIn } from '../../../views/server-values';
import { view } from '../../../views/zep-view';
import { BaseWarsHeader, type HeaderBox, type Phase } from '../../family/header/base-wars-header';

/** Shows the player's health, stamina, score and kills, and the phase of the battle. */
@view<BattleArenaHeader>({ events: { 'click #bb_battle_arena_header_stamina': 'buyStamina' } })
export class BattleArenaHeader extends BaseWarsHeader {
  protected readonly updateFields = ['sudden_death', 'kills', 'killed', 'score'] as const;

  protected override update(): void {
    super.update();
    this.$('.phase').attr('id', 'arena_footer_state_container');
    this.parent.$el.toggleClass('sudden-death', this.isInBattle && this.isInSuddenDeath());
    // The battle list then shows the revive button.
    if (this.isDead()) this.framework.notify('click_to_revive', 'battle_arena', !this.isDown);
  }

  protected phase(): Phase {
    return this.isInSuddenDeath()
      ? { icon: 'icon-skull', mood: 'ember', text: this.getText('battle_arena.sudden_death') }
      : { icon: 'icon-fight', mood: 'frost', text: this.getText('battle_arena.brawl_phase') };
  }

  protected boxes(): HeaderBox[] {
    const { score, kills } = this.header_data;
    const { health, stamina, favor } = this.sharedBoxes();
    return [
      health,
      { ...stamina, wide: true },
      {
        cell: 'score',
        icon: 'icon-award',
        tint: 'gold',
        value: score,
        label: this.getText('battle_arena.score'),
      },
      {
        cell: 'kills',
        icon: 'icon-skull',
        tint: 'ember',
        value: kills,
        label: this.getText('battle_arena.kills'),
      },
      favor,
    ];
  }

  /** Whether the player is unconscious. Eliminated players are "killed" instead. */
  isDead(): boolean {
    return flagIn(this.header_data.dead) ?? false;
  }

  override get canAttack(): boolean {
    return super.canAttack && !this.isDead();
  }

  isInSuddenDeath(): boolean {
    return flagIn(this.header_data.sudden_death) ?? false;
  }

  buyStamina(): void {
    if (this.parent.isFighting) inlineCard().buyStamina();
    else this.notify('locked_war');
  }
}
