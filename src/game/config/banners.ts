export interface Banner {
  class_id: string;
  /** Shown strictly between these levels; a `level_high` of 0 shows it at every level. */
  level_low: number;
  level_high: number;
  order: number;
  /** The promoted game's number. */
  g_id?: number;
}

const home_banner_images: Banner[] = [{ class_id: 'home_limiteds_banner', level_low: 1, level_high: 0, order: 10 }];
const shop_banner_images: Banner[] = [{ class_id: 'crate-banner', level_low: 1, level_high: 0, order: 5 }];
/** The banners that a screen leaves out. */
const banner_restrictions: Record<string, string[]> = { shop: ['home_arena_banner', 'home_faction_wars'] };

export const banners = { home_banner_images, shop_banner_images, banner_restrictions };
