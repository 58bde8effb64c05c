export interface Banner {
  class_id: string;
  /** The banner is shown above `level_low` and below `level_high`, or at every level if `level_high` is 0. */
  level_low: number;
  level_high: number;
  order: number;
  /** Number of the promoted game. */
  g_id?: number;
}

const home_banner_images: Banner[] = [{ class_id: 'home_limiteds_banner', level_low: 1, level_high: 0, order: 10 }];
const shop_banner_images: Banner[] = [{ class_id: 'crate-banner', level_low: 1, level_high: 0, order: 5 }];
/** Banners that each screen hides. */
const banner_restrictions: Record<string, string[]> = { shop: ['home_arena_banner', 'home_faction_wars'] };

export const banners = { home_banner_images, shop_banner_images, banner_restrictions };
