import { view, ZEPView } from '../../../plugins/zep-view';
import type { RaidPassData } from '../../answers';
import type { BossBattleData } from '../../record';
import type { FactionRaids } from './answers';

interface GuildRaids {
  raids: FactionRaids;
  /** Those that only the guild can fight. */
  bosses: BossBattleData[];
  raid_pass?: RaidPassData;
}

/** What the members of a guild fight together, and how the guilds rank. Nothing is drawn yet. */
@view<GuildRaidsView>({ className: 'hide' })
export class GuildRaidsView extends ZEPView {
  postInit(_options: GuildRaids): void {}
}
