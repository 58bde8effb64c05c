import { bossList } from '../../../application/navigation/screens';
import { acceptedResult, itemTile, showResult } from '../../../shell';
import { flagIn, listOf } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import { BOUNTY_ICONS } from '../../symbols';
import { RaidEventView } from '../raid-event-view';
import type { BountyReward, RaidBounty, RaidBountyData } from './answers';

const COLOURS = { bronze: 'amber', silver: 'frost', gold: 'gold' };

/** Panel with the raid bounties, which pay for attacks, heals and kills in any raid. */
@view<RaidBountiesView>({ events: { 'click .bb_collect_raid_bounty': 'collectRaidBounty' } })
export class RaidBountiesView extends RaidEventView {
  private bounties!: RaidBountyData;

  postInit({ bounties }: { bounties: RaidBountyData }): void {
    this.bounties = bounties;
  }

  override render(): void {
    const { has_bounty_collect } = this.bounties;
    const types = listOf(this.bounties.types);
    const bounties = (flagIn(has_bounty_collect) ? payingFirst(types) : types).map((bounty) => ({
      ...bounty,
      icon: BOUNTY_ICONS[bounty.type],
      colour: COLOURS[bounty.tier_name],
      stars: starsOf(bounty),
    }));
    const status = types.map(({ type, tier_name, progress_percent }) => ({
      icon: `${BOUNTY_ICONS[type]} boss-medal ${tier_name}`,
      text: `${progress_percent ?? 0}%`,
    }));
    this.drawEvent({
      title: this.getText('boss.raid_bounties'),
      status,
      needsAttention: types.some(({ can_collect }) => flagIn(can_collect)),
      contents_html: this.markup('raid_bounties_template', ['boss', 'raid'], { bounties }),
    });
  }

  collectRaidBounty(tap: ViewEvent): void {
    this.transact(tap, `raid_bounty_collect/${tap.currentTarget.dataset.type}`, {
      expects: ({ result }) => acceptedResult(result),
      draw: ({ txn, msg, tier, reward_data }, { raid_bounty }) => {
        if (raid_bounty) {
          this.bounties = { ...raid_bounty, has_bounty_collect: true };
          this.render();
        }
        const html_content = reward_data && this.markup('raid_bounty_reward_template', [], tileOf(reward_data));
        showResult({ txn, msg, html_content, success_color: tier === 'gold' ? 'yellow' : tier });
      },
      refused: (msg) => showResult({ txn: false, msg }),
      refresh: () => bossList().refresh(),
    });
  }
}

const tileOf = ({ image, name, attack, defense }: BountyReward) =>
  itemTile({ src: image, name, att: attack, def: defense });

/** Moves the bounties that can be collected to the front. */
const payingFirst = (types: RaidBounty[]): RaidBounty[] =>
  [...types].sort((one, other) => Number(flagIn(other.can_collect) ?? 0) - Number(flagIn(one.can_collect) ?? 0));

const starsOf = (bounty: RaidBounty): { earned?: boolean }[] =>
  flagIn(bounty.last_bounty)
    ? [{ earned: true }]
    : [bounty.level_1_complete, bounty.level_2_complete, bounty.level_3_complete].map((earned) => ({
        earned: flagIn(earned),
      }));
