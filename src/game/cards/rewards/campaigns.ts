import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { battlePass } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { type Item, type Prize, safeMarkup } from '../../shell';
import { flagIn, listOf } from '../../views/server-values';
import { closeIfLost } from '../../views/transactions';
import type { ViewEvent } from '../../views/zep-view';
import type { InlineCard } from '../card';
import { armOrContinueButtons, continueButton, prizeCard } from '../frames';
import type { InlineCardView } from '../inline-card-view';
import type { Campaign, CollectedCampaign, Reward } from './answers';
import { bundlePrize } from './bundles';

/** Lets the player collect the rewards of a campaign, or pick one of its bundles. */
export const campaignReward: InlineCard<Campaign> = {
  ...prizeCard((campaign) => {
    const { campaign_id, subtitle, can_collect, has_multiple_rewards } = campaign;
    const isOpen = flagIn(can_collect?.result) ?? false;
    const title = ZEPLanguage.fetch(
      flagIn(has_multiple_rewards) ? 'card.collect_reward_plural' : 'card.collect_reward',
    );
    return {
      title: ZEPLanguage.fetch('campaign_rewards.title'),
      msg: isOpen ? subtitle : can_collect?.message || ZEPLanguage.fetch('campaign_rewards.cannot_collect_generic'),
      prizes: bundlesOf(campaign, isOpen),
      buttons: isSingleChoice(campaign)
        ? []
        : [{ title, class: collectButtonClass(isOpen, 'ember'), data: { key: 'campaign_id', value: campaign_id } }],
    };
  }),
  taps: { '.bb-campaign-reward-collect': collect, '.campaign-reward-detailed-card-info-toggle': toggleDetails },
};

export const collectedCampaign: InlineCard<CollectedCampaign> = prizeCard(
  ({ message, all_inventory, reward_bundles }) => ({
    title: ZEPLanguage.fetch('campaign_rewards.collected'),
    msg: message,
    collected: true,
    prizes: listOf(reward_bundles)
      .flatMap(({ rewards }) => listOf(rewards))
      .map(collectedItemOf),
    buttons: flagIn(all_inventory) ? armOrContinueButtons() : [continueButton('ember')],
  }),
);

async function collect(host: InlineCardView, tap: ViewEvent): Promise<void> {
  const { campaign_id, bundle_id } = tap.currentTarget.dataset;
  const path = bundle_id ? `${campaign_id}/${bundle_id}` : `${campaign_id}`;
  // The list of the battle pass shows which rewards can still be collected.
  const refreshList = () => {
    if (OrrinMobile.isCurrentContext('battle_pass_rewards_view')) battlePass().showRewards();
  };
  const closeCard = closeIfLost(host, () => host.dismissCard());
  const collected = await host.transact(tap, `collect_campaign_reward/${path}`, {
    expects: 'result',
    draw: (_, answer) => host.render('campaign_reward_collect_response', answer, true),
    toast: (_, { message }) => message || ZEPLanguage.fetch('card.reward_collected_success'),
    refused: (msg = ZEPLanguage.fetch('error.generic_error_message')) => host.closeRefused(msg),
    refresh(isLost) {
      closeCard(isLost);
      refreshList();
    },
  });
  if (collected) refreshList();
}

/** Shows or hides the details of a bundle. */
function toggleDetails(_host: InlineCardView, { currentTarget }: ViewEvent): void {
  $(currentTarget).closest('.prize').find('.bundle-back').toggleClass('hide');
}

// --- contents of the cards

const isSingleChoice = ({ c_type }: Campaign): boolean => Number(c_type) === 1;
const collectButtonClass = (isOpen: boolean, colour: string): string =>
  isOpen ? `${colour} bb-campaign-reward-collect` : 'grey disabled';

function bundlesOf(campaign: Campaign, isOpen: boolean): Prize[] {
  const { campaign_id } = campaign;
  return listOf(campaign.reward_bundles).map(({ reward_id: id = '', ...one }) => {
    const rewards = listOf(one.rewards);
    return bundlePrize({
      rewards: rewards.map((reward) => itemOf(reward, isOpen)),
      button: isSingleChoice(campaign)
        ? { title: ZEPLanguage.fetch('card.select'), class: collectButtonClass(isOpen, 'moss'), id, campaign_id }
        : undefined,
      details: isOpen && rewards.length > 1 ? { id, entries: rewards.map(detailsOf) } : undefined,
    });
  });
}

/** Returns a reward as an item. Without `isNamed` it has only a picture, for rewards that can't be collected yet. */
export function itemOf(reward: Reward, isNamed: boolean): Item {
  const { image, qty, show_qty, type = '', name, item_stats, is_battle_pass } = reward;
  const picture = { src: image, qty: flagIn(show_qty) ? qty : undefined };
  if (!isNamed) return picture;
  const icon = flagIn(is_battle_pass) ? undefined : ICONS[type];
  return { ...picture, icon, name_html: safeMarkup(name), att: item_stats?.atk, def: item_stats?.def };
}

export const collectedItemOf = (reward: Reward): Item => ({ ...itemOf(reward, true), qty: undefined, got: reward.qty });

const detailsOf = ({ more_name, name, more_attdef_desc }: Reward) => ({
  name_html: safeMarkup(more_name || name),
  desc: more_attdef_desc,
});

const ICONS: Partial<Record<string, string>> = {
  energy: 'icon-energy text-frost',
  stamina: 'icon-stamina text-moss',
  health: 'icon-health text-blood',
  cash: 'icon-coin text-gold',
  credit: 'icon-credit text-favor',
  favour: 'icon-credit text-favor',
  skill: 'icon-skill text-gold',
  key: 'icon-key text-gold',
};
