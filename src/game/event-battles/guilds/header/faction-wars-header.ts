import { OrrinMobile, player } from '../../../application';
import { now } from '../../../application/formatting/clock';
import { inlineCard } from '../../../application/navigation/screens';
import { openPanel } from '../../../shell';
import { numberIn } from '../../../views/server-values';
import { view } from '../../../views/zep-view';
import { BaseWarsHeader, type HeaderBox, type Level, type Phase } from '../../family/header/base-wars-header';
import type { HeaderRecord } from '../../family/header/changes';
import type { GuildWarEvents } from '../events';

/** Longer war points are shortened to fit the header. */
const MAX_UNSHORTENED_LENGTH = 7;

/** The only fields where false is a value. */
const FLAGS = ['is_active', 'is_in'];

/** Removes fields that are false, which means "unchanged". */
const withoutFalseValues = (record: HeaderRecord): HeaderRecord =>
  Object.fromEntries(Object.entries(record).filter(([name, value]) => value !== false || FLAGS.includes(name)));

/** Shows the guild's health and the player's stamina, tokens and points, with buttons to buy more. */
@view<FactionWarsHeader>({
  events: {
    'click #bb_faction_wars_header_health': 'buyHealth',
    'click #bb_faction_wars_header_stamina': 'buyStamina',
    'click .bb_faction_wars_header_token': 'buyTokens',
  },
})
export class FactionWarsHeader extends BaseWarsHeader {
  protected readonly updateFields = [
    'lvl',
    'lvl_max',
    'lvl_prog',
    'lvl_xp',
    'token_ts',
    'tokens',
    'war_points',
  ] as const;
  /** Whether war points have changed since the war was opened. Only then are they shown in full. */
  private hasUpdatedPoints = false;

  /** Health is false when the war is over for the player, who then sees the lobby. */
  protected override applyRecord(changes: HeaderRecord): void {
    const known = withoutFalseValues(changes);
    if ('war_points' in known) this.hasUpdatedPoints = true;
    super.applyRecord(known);
    const { isFighting, lobby } = this.parent;
    if (changes.health === false && isFighting && !lobby.el.isConnected) this.parent.renderLobby();
  }

  override begin(record: HeaderRecord): void {
    this.hasUpdatedPoints = false;
    super.begin(withoutFalseValues(record));
  }

  // --- purchases

  buyHealth(): void {
    const { w_ts } = this.header_data;
    if (this.prepareToBuy() && w_ts) {
      openPanel('faction_wars_health_panel_view', 'FactionWarsHealthPanelView', (panel) => panel.render(w_ts));
    }
  }

  buyStamina(): void {
    if (this.prepareToBuy()) inlineCard().buyStamina();
  }

  buyTokens(): void {
    const { tokens, tokens_max } = this.header_data;
    const seconds = (this.due.token ?? 0) - now();
    if (this.prepareToBuy()) inlineCard().buyTokens(numberIn(tokens), numberIn(tokens_max), seconds > 0 && seconds);
  }

  giftTokens({ user_id, tokens }: GuildWarEvents['gift_tokens']): void {
    inlineCard().buyTokens(tokens, numberIn(this.header_data.tokens_max), false, user_id);
  }

  /** Hides the last result, which would cover the offer. Returns false for players who aren't fighting. */
  private prepareToBuy(): boolean {
    this.parent.response.hideModal();
    if (!this.parent.isFighting) this.notify('locked_war');
    return this.parent.isFighting;
  }

  // --- drawing

  protected phase(): Phase {
    return { icon: 'icon-time', mood: 'frost', text: this.getText('faction_wars.time_remaining') };
  }

  /** Only some answers contain the level. After a level-up, the player's own record is newer. */
  protected override level(): Level {
    const { header_data } = this;
    const record = player().attributes;
    const isOutdated = numberIn(header_data.lvl ?? record.lvl) < numberIn(record.lvl);
    const { lvl, lvl_xp, lvl_max, lvl_prog } = isOutdated ? record : { ...record, ...header_data };
    return { lvl, lvl_xp, lvl_max, lvl_prog };
  }

  protected boxes(): HeaderBox[] {
    const { tokens, tokens_max, war_points } = this.header_data;
    const { health, stamina, favor } = this.sharedBoxes();
    return [
      { ...health, id: 'bb_faction_wars_header_health', label: this.getText('faction_wars.faction_health') },
      stamina,
      {
        cell: 'token',
        icon: 'icon-war-token',
        tint: 'frost',
        value: tokens,
        value_id: 'fw_token_value',
        max: tokens_max,
        clock: 'token',
        ...this.tokenButton('faction_wars_tkn_button', 'war_tokens'),
      },
      {
        cell: 'wp',
        icon: 'icon-trophy',
        tint: 'gold',
        value: war_points,
        text: this.formattedPoints(),
        ...this.tokenButton('faction_wars_wp_button', 'wp'),
      },
      { ...this.tokenButton('faction_wars_fp_button', 'wp'), ...favor },
    ];
  }

  /** Returns the fields that turn a header box into a button for buying war tokens. */
  private tokenButton(id: string, label: 'war_tokens' | 'wp'): Pick<HeaderBox, 'id' | 'class' | 'label'> {
    return { id, class: 'bb_faction_wars_header_token', label: this.getText(`faction_wars.${label}`) };
  }

  private formattedPoints(): string {
    const { war_points = 0 } = this.header_data;
    const text = `${war_points}`;
    if (this.hasUpdatedPoints && text.length <= MAX_UNSHORTENED_LENGTH) return text;
    return `${OrrinMobile.formatNumber(numberIn(war_points), { digit_count: 4 })}`;
  }
}
