import settings from '../../settings.json';

// In a local build, all hosts are paths of this server.
export const GAME = settings.server_url;
export const CDN = settings.cdn_url;
/** Folder of the game's own pictures. */
export const PICTURES = `${CDN}skarn_vald/`;
export const FACEBOOK_SDK = settings.facebook.sdk_url;

/** Matches the game server's paths, which differ by device and for players of the social network. */
export const GAME_PATHS = new RegExp(`^${GAME}(?:fb)?(?:ios|and|amz|web)/mobile(?=/)`);
