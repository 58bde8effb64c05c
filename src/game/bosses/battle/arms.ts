import { OrrinMobile } from '../../application';
import { ZEPImageManager, ZEPLanguage } from '../../plugins';
import { type AttackKind, type BossBattleData, themeOf } from '../record';

interface Arm {
  name: string;
  image: string;
}

/** Name and picture of an attack. A theme replaces both where it has them. */
export function armFor(record: BossBattleData, kind: AttackKind): Arm {
  const { attack_string, power_attack_string, normal_attack_img, power_attack_img } = themeOf(record);
  if (kind === 'normal') {
    return {
      name: attack_string || ZEPLanguage.fetch('raid_buttons.normal_attack'),
      image: (attack_string && normal_attack_img) || ZEPImageManager.getImagePath('normal_attack'),
    };
  }
  return {
    name: power_attack_string || ZEPLanguage.fetch('raid_buttons.power_attack'),
    image: (power_attack_string && power_attack_img) || powerPicture(imageOf(record)),
  };
}

/** Raids have their own for everybody. */
const imageOf = ({ type, power }: BossBattleData): string | undefined =>
  type === 'raid' ? OrrinMobile.framework.config('raid_power_attack_image') : power?.image;

export function powerPicture(file?: string): string {
  const folder = `${OrrinMobile.framework.config('framework.cdn_url')}inventory/`;
  return file ? ZEPImageManager.getImagePathFromUrl(`${folder}${file}`) : ZEPImageManager.getImagePath('power_attack');
}

/** Of a heal. */
export const energyPicture = (): string => ZEPImageManager.getImagePath('energy');
