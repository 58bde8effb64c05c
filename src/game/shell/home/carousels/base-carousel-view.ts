import $ from 'jquery';
import type { TemplateId } from '../../../../framework/names';
import { player } from '../../../application';
import { now } from '../../../application/formatting/clock';
import type { Banner } from '../../../config/banners';
import { numberIn } from '../../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import { showCountdown } from '../../countdown';
import type { BannerRecord } from './answers';
import { EventBanners, type RunningEvent } from './event-banners';
import { EVENT_COUNTDOWNS, type EventCountdown } from './event-countdowns';
import { bannerMeantBy, startSlider } from './slider';

const DAILY_QUESTS: BannerRecord = { class_id: 'daily_quests_banner', order: 15 };

const byOrder = (one: BannerRecord, other: BannerRecord): number => numberIn(one.order) - numberIn(other.order);

export interface CarouselOptions {
  /** Which banners of the configuration to show. */
  base_banners_key?: 'home_banner_images' | 'home_banner_games' | 'shop_banner_images';
  /** Banners that the caller has already loaded. */
  server_banners?: BannerRecord[];
  /** Doesn't load banners from the server. */
  skip_update?: boolean;
  auto_scroll?: boolean;
  include_border?: boolean;
  include_nav_dots?: boolean;
  banner_template?: TemplateId;
  banners_z_index?: number;
}

/** Base of the carousels: a strip of banners that players can swipe through. */
@view<BaseCarouselView>({ events: { 'click .slide > *': 'handleClick' } })
export abstract class BaseCarouselView extends ZEPView {
  private options: CarouselOptions = {};
  /** Ids of the elements that the carousel is drawn into. */
  private targets: string[] = [];
  private context = '';
  private readonly eventBanners = new EventBanners();

  /** Runs again whenever the view is fetched with options. */
  postInit(options: CarouselOptions): void {
    this.options = { ...this.options, ...options };
    if (options.server_banners) this.eventBanners.replace(options.server_banners);
  }

  /** Draws the carousel into the elements with these ids. Without arguments it draws into the previous ones. */
  override async render(targets: string | string[] = this.targets, context = this.context): Promise<void> {
    this.targets = [targets].flat();
    this.context = context;
    this.setElement($(this.targets.map((id) => `#${id}`).join()));
    const isCurrent = this.options.skip_update || this.eventBanners.isFresh();
    const isNew = isCurrent || (await this.eventBanners.load(this.framework));
    // If the server sent nothing new, an empty carousel still gets the banners of the configuration.
    if (isNew || this.$el.is(':empty')) this.draw();
  }

  handleClick({ currentTarget }: ViewEvent): void {
    const banner = bannerMeantBy(currentTarget);
    if (banner) this.open(banner.dataset);
  }

  removeBanner(name: string): void {
    this.eventBanners.remove(name);
    this.draw();
  }

  /** Opens what the banner promotes. `banner` holds the data attributes of its element. */
  protected abstract open(banner: DOMStringMap): void;

  /** Returns additional template variables for a banner. */
  protected templateVarsOf(_banner: BannerRecord): object {
    return {};
  }

  private draw(): void {
    const banners = this.listBanners();
    this.$el.toggleClass('hide', !banners.length);
    for (const element of this.$el) {
      $(element).html(this.contents(element.id, banners));
      if (banners.length > 1) this.makeSwipeable(element);
      this.showCountdowns(element.id);
    }
  }

  private listBanners(): BannerRecord[] {
    const { framework, context } = this;
    const { base_banners_key, skip_update } = this.options;
    const level = player().get('lvl') ?? 0;
    const isForLevel = ({ level_low, level_high }: Banner) =>
      level_high === 0 || (level_low < level && level < level_high);
    const banners: BannerRecord[] = [
      ...(base_banners_key ? framework.config(base_banners_key).filter(isForLevel) : []),
      ...this.eventBanners.banners,
    ];
    if (!skip_update && framework.config('loot_enabled')) banners.push(DAILY_QUESTS);

    const gates = framework.fetchView('gated_features_view') || undefined;
    const restricted = framework.config('banner_restrictions')[context] ?? [];
    const hidden = restricted.concat(gates?.getAllLockedBannerClassIds() ?? []);
    return banners.filter(({ class_id }) => !hidden.includes(class_id)).sort(byOrder);
  }

  private contents(target: string, banners: BannerRecord[]): string {
    const { framework } = this;
    const { banner_template = 'banner_standard_template', include_nav_dots, banners_z_index = 1 } = this.options;
    const slides = banners.map((banner, idx) => {
      const vars = { ...this.options, ...this.templateVarsOf(banner), ...banner, idx, target };
      return framework.html('banner_swipe_container_template', { banner: framework.html(banner_template, vars) });
    });
    return framework.html('banner_contents_template', {
      banners: slides.join(''),
      banners_z_index,
      dots:
        include_nav_dots &&
        framework.html('banner_dots_template', { dots: banners.map((_, idx) => ({ idx, curr_nav_dot: !idx })) }),
    });
  }

  private makeSwipeable(element: HTMLElement): void {
    const strip = element.querySelector<HTMLElement>('.slider');
    if (!strip) return;
    const dots = $(element).find('.nav-dots-container').children();
    startSlider(strip, {
      auto: this.options.auto_scroll,
      onChange: (index) => dots.removeClass('bg-white-overload').eq(index).addClass('bg-white-overload'),
    });
  }

  // --- countdowns of events

  private showCountdowns(target: string): void {
    const { events } = this.eventBanners;
    for (const [name, event] of events) {
      const countdown = EVENT_COUNTDOWNS[name];
      if (event.end <= now()) events.delete(name);
      else if (countdown) this.showEventCountdown(target, event, countdown);
    }
  }

  private showEventCountdown(
    target: string,
    { end, raid_id, event_info }: RunningEvent,
    countdown: EventCountdown,
  ): void {
    const { identifier, template, timer, verbose, removes } = countdown;
    const id = $.escapeSelector(['banner', target, countdown.banner, raid_id].filter(Boolean).join('_'));
    $(`#${id}`).append(this.markup(template, 'banner', { target, event_info }));
    showCountdown(this, `#${id} .${timer} b`, end, {
      identifier,
      verbose,
      done: () => (removes ? this.removeBanner(removes) : $(`#${id} .${timer}`).remove()),
    });
  }
}
