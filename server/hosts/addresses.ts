import settings from '../../settings.json';

// A local build looks for all its hosts on this server.
export const GAME = settings.server_url;
export const CDN = settings.cdn_url;
/** The game's own pictures. */
export const PICTURES = `${CDN}skarn_vald/`;
export const FACEBOOK_SDK = settings.facebook.sdk_url;

/** The game is asked under an address for each kind of device, and others for the social network's players. */
export const GAME_PATHS = new RegExp(`^${GAME}(?:fb)?(?:ios|and|amz|web)/mobile(?=/)`);
