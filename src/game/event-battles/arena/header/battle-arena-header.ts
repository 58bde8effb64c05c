import { player } from '../../../application';
import { inlineCard } from '../../../application/navigation/screens';
import { flagIn, percentOf } from '../../../views/reading';
import { view } from '../../../views/zep-view';
import { BaseWarsHeader, type HeaderBox, type Phase } from '../../family/header/base-wars-header';

/** The player's health in the arena, what they have won there, and which phase it is in. */
@view<BattleArenaHeader>({ events: { 'click #bb_battle_arena_header_stamina': 'buyStamina' } })
export class BattleArenaHeader extends BaseWarsHeader {
  protected readonly changing = [
    'health',
    'hp_string',
    'sudden_death',
    'kills',
    'killed',
    'offer_points',
    'r_ts',
    'score',
    'stamina',
    'st_timer',
    'st_curr',
  ] as const;

  protected override update(): void {
    super.update();
    this.parent.$el.toggleClass('sudden-death', this.isInBattle && this.isInSuddenDeath());
    // The list shows an unconscious player the way back.
    if (this.isDead()) this.framework.notify('click_to_revive', 'battle_arena', !this.isDown);
  }

  protected phase(): Phase {
    return this.isInSuddenDeath()
      ? { icon: 'icon-skull', mood: 'ember', text: this.getText('battle_arena.sudden_death') }
      : { icon: 'icon-fight', mood: 'frost', text: this.getText('battle_arena.brawl_phase') };
  }

  protected boxes(): HeaderBox[] {
    const { health, max_health, stamina, score, kills, offer_points } = this.header_data;
    const st_max = player().get('st_max');
    return [
      {
        cell: 'hp',
        icon: 'icon-health',
        tint: 'blood',
        value: this.short(health),
        max: this.short(max_health),
        percent: percentOf(health, max_health),
        respawn: true,
        wide: true,
      },
      {
        cell: 'st',
        icon: 'icon-stamina',
        tint: 'moss',
        value: this.short(stamina),
        max: this.short(st_max),
        percent: percentOf(stamina, st_max),
        clock: 'stamina',
        wide: true,
        id: 'bb_battle_arena_header_stamina',
        label: this.getText('battle_arena.stamina'),
      },
      {
        cell: 'score',
        icon: 'icon-award',
        tint: 'gold',
        value: this.short(score),
        label: this.getText('battle_arena.score'),
      },
      {
        cell: 'kills',
        icon: 'icon-skull',
        tint: 'ember',
        value: this.short(kills),
        label: this.getText('battle_arena.kills'),
      },
      {
        cell: 'fp',
        icon: 'icon-favor',
        tint: 'favor',
        value: this.short(offer_points),
        label: this.getText('global.credit'),
      },
    ];
  }

  /** Unconscious. */
  isDead(): boolean {
    return flagIn(this.header_data.dead) ?? false;
  }

  isInSuddenDeath(): boolean {
    return flagIn(this.header_data.sudden_death) ?? false;
  }

  buyStamina(): void {
    if (this.parent.isFighting) inlineCard().buyStamina();
    else this.tell('locked_war');
  }
}
