import { OrrinMobile, player } from '../../../application';
import { inlineCard } from '../../../application/navigation/screens';
import { now } from '../../../application/words/clock';
import { openPanel } from '../../../shell';
import { numberIn } from '../../../views/server-values';
import { view } from '../../../views/zep-view';
import { BaseWarsHeader, type HeaderBox, type Level, type Phase } from '../../family/header/base-wars-header';
import type { HeaderRecord } from '../../family/header/changes';
import type { GuildWarEvents } from '../events';

/** War points with so many letters have room as they are. */
const ROOM = 7;

const FLAGS = ['is_active', 'is_in'];

/** False leaves all other values as they were. */
const knownIn = (news: HeaderRecord): HeaderRecord =>
  Object.fromEntries(Object.entries(news).filter(([name, value]) => value !== false || FLAGS.includes(name)));

/** The guild's health, what the player can spend, and the ways to more of it. */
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
  /** They have come again since the war was opened. */
  private hasNewPoints = false;

  /** A health of false ends the war for the player. */
  protected override applyRecord(news: HeaderRecord): void {
    const known = knownIn(news);
    if ('war_points' in known) this.hasNewPoints = true;
    super.applyRecord(known);
    const { isFighting, lobby } = this.parent;
    if (news.health === false && isFighting && !lobby.el.isConnected) this.parent.renderLobby();
  }

  override begin(record: HeaderRecord): void {
    this.hasNewPoints = false;
    super.begin(knownIn(record));
  }

  // --- more of it

  buyHealth(): void {
    const { w_ts } = this.header_data;
    if (this.makeWay() && w_ts) {
      openPanel('faction_wars_health_panel_view', 'FactionWarsHealthPanelView', (panel) => panel.render(w_ts));
    }
  }

  buyStamina(): void {
    if (this.makeWay()) inlineCard().buyStamina();
  }

  buyTokens(): void {
    const { tokens, tokens_max } = this.header_data;
    const seconds = (this.due.token ?? 0) - now();
    if (this.makeWay()) inlineCard().buyTokens(numberIn(tokens), numberIn(tokens_max), seconds > 0 && seconds);
  }

  giftTokens({ user_id, tokens }: GuildWarEvents['gift_tokens']): void {
    inlineCard().buyTokens(tokens, numberIn(this.header_data.tokens_max), false, user_id);
  }

  /** Only who fights has any use for more. */
  private makeWay(): boolean {
    this.parent.response.hideModal();
    if (!this.parent.isFighting) this.notify('locked_war');
    return this.parent.isFighting;
  }

  // --- drawing

  protected phase(): Phase {
    return { icon: 'icon-time', mood: 'frost', text: this.getText('faction_wars.time_remaining') };
  }

  /** Only some answers name the level. If the player has risen since, their own record is newer. */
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
        text: this.points(),
        ...this.tokenButton('faction_wars_wp_button', 'wp'),
      },
      { ...this.tokenButton('faction_wars_fp_button', 'wp'), ...favor },
    ];
  }

  /** Points of both kinds have to do with tokens, too. */
  private tokenButton(id: string, label: 'war_tokens' | 'wp'): Pick<HeaderBox, 'id' | 'class' | 'label'> {
    return { id, class: 'bb_faction_wars_header_token', label: this.getText(`faction_wars.${label}`) };
  }

  private points(): string {
    const { war_points = 0 } = this.header_data;
    const written = `${war_points}`;
    if (this.hasNewPoints && written.length <= ROOM) return written;
    return `${OrrinMobile.formatNumber(numberIn(war_points), { digit_count: 4 })}`;
  }
}
