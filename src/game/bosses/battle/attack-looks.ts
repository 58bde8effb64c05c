import { OrrinMobile } from '../../application';
import { ZEPImageManager, ZEPLanguage } from '../../plugins';
import { type AttackKind, type BossBattleData, themeOf } from '../record';

interface AttackLook {
  name: string;
  image: string;
}

/** Returns the name and picture of an attack. The boss's theme may replace them. */
export function attackLookOf(record: BossBattleData, kind: AttackKind): AttackLook {
  const { attack_string, power_attack_string, normal_attack_img, power_attack_img } = themeOf(record);
  if (kind === 'normal') {
    return {
      name: attack_string || ZEPLanguage.fetch('raid_buttons.normal_attack'),
      image: (attack_string && normal_attack_img) || ZEPImageManager.getImagePath('normal_attack'),
    };
  }
  return {
    name: power_attack_string || ZEPLanguage.fetch('raid_buttons.power_attack'),
    image: (power_attack_string && power_attack_img) || powerAttackPicture(powerImageOf(record)),
  };
}

/** Returns the image file of the power attack. In raids it is the same for all players. */
const powerImageOf = ({ type, power }: BossBattleData): string | undefined =>
  type === 'raid' ? OrrinMobile.framework.config('raid_power_attack_image') : power?.image;

export function powerAttackPicture(file?: string): string {
  const folder = `${OrrinMobile.framework.config('framework.cdn_url')}inventory/`;
  return file ? ZEPImageManager.getImagePathFromUrl(`${folder}${file}`) : ZEPImageManager.getImagePath('power_attack');
}

/** Returns the picture for heals. */
export const energyPicture = (): string => ZEPImageManager.getImagePath('energy');
