import settings from '../../../settings.json';

/**
 * An address without a host is on the server that sent the page. That is how a local build finds the
 * game server, pictures and downloads, on whatever port it is served and on emulated devices too.
 */
export const fullAddress = (setting: string): string => (setting.startsWith('/') ? location.origin + setting : setting);

export const SERVER_URL = fullAddress(settings.server_url);
/** The content network's root, the game's own pictures there, and those that the maker's games share. */
export const CDN_URL = fullAddress(settings.cdn_url);
export const PICTURES_URL = `${CDN_URL}skarn_vald/`;
export const SHARED_PICTURES_URL = `${CDN_URL}common/`;
export { settings };
