/**
 * Gathers the exports of the home screen in one place, and adds its three view keys to the
 * framework's `ViewKeys` by declaration merging.
 */
declare module '../../../framework/names' {
  interface ViewKeys {
    home_view: 'HomeView';
    home_carousel_carousel_view: 'HomeCarouselView';
    more_games_carousel_view: 'MoreGamesCarouselView';
  }
}

export { BaseCarouselView } from './carousels/base-carousel-view';
export { HomeCarouselView } from './carousels/home-carousel-view';
export { MoreGamesCarouselView } from './carousels/more-games-carousel-view';
export { showLotteryCountdown } from './countdowns';
export { HomeView } from './home-view';
export { inviteFriends } from './invitation';
