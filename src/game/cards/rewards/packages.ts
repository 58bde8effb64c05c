import { OrrinMobile } from '../../application';
import { ZEPImageManager, ZEPLanguage } from '../../plugins';
import { drawCard, type Prize } from '../../shell';
import { listOf } from '../../views/server-values';
import { closeIfLost } from '../../views/transactions';
import type { ViewEvent } from '../../views/zep-view';
import type { InlineCard } from '../card';
import { gotItButton, prizeCard } from '../frames';
import type { InlineCardView } from '../inline-card-view';
import type { CollectedPackage, Package, PackageChoice } from './answers';
import { bundlePrize } from './bundles';

/** Lets the player choose one of several packages. */
export const viewReward: InlineCard<PackageChoice> = {
  ...prizeCard(({ response }) => ({
    title: ZEPLanguage.fetch('rewards.welcome_back'),
    msg: response?.msg,
    prizes: Object.entries(response?.items ?? {}).map(([id, choice]) => {
      const rewards = contentsOf(choice);
      return bundlePrize({
        rewards: rewards.map(({ src }) => ({ src })),
        lines: rewards.map(({ name = '' }) => name),
        button: { title: ZEPLanguage.fetch('card.select'), class: 'moss bb_collect_reward', id },
      });
    }),
  })),
  taps: { '.bb_collect_reward': collect },
};

export const collectedReward: InlineCard<CollectedPackage> = prizeCard(({ msg, items }) => ({
  title: ZEPLanguage.fetch('rewards.opened'),
  msg,
  prizes: contentsOf(items ?? {}, true),
  buttons: [gotItButton()],
}));

function collect(host: InlineCardView, tap: ViewEvent): void {
  host.transact(tap, `collect_reward/${tap.currentTarget.dataset.id}`, {
    expects: 'response',
    draw: (reward) => drawCard(host, collectedReward, reward),
    toast: () => ZEPLanguage.fetch('rewards.opened'),
    // The home screen offers the reward again if it wasn't collected.
    refused: (msg) => host.closeRefused(msg),
    refresh: closeIfLost(host, () => host.dismissCard()),
  });
}

const ATTRIBUTES = [
  ['stamina', 'stamina', 'header.stamina'],
  ['energy', 'energy', 'header.energy'],
  ['cash', 'cash', 'header.cash'],
  ['fp', 'coin', 'header.favour'],
] as const;

function contentsOf({ items, loot_cases, ...attributes }: Package, withValues = false): Prize[] {
  const folder = `${ZEPImageManager.framework.config('framework.cdn_url')}inventory/`;
  return [
    ...listOf(items).map(({ object: { name, image, attack, defense } }) => ({
      src: folder + image,
      name: withValues ? name : `1x ${name}`,
      // Keys aren't weapons, so their attack and defense mean nothing.
      ...(withValues &&
        !/key/i.test(name) &&
        attack !== undefined &&
        defense !== undefined && { att: attack, def: defense }),
    })),
    ...ATTRIBUTES.flatMap(([key, image, text]) => {
      const { value } = attributes[key] ?? {};
      return value
        ? [
            {
              src: ZEPImageManager.getImagePath(image),
              name: `${OrrinMobile.commaSplitNumber(value)} ${ZEPLanguage.fetch(text)}`,
            },
          ]
        : [];
    }),
    ...listOf(loot_cases)
      .slice(0, 1)
      .map(({ name, image_path, qty }) => ({ src: image_path, name: `${qty}x ${name}` })),
  ];
}
