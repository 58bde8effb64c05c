import settings from '../../../settings.json';

/**
 * An address without a host is on the server that sent the page. That is how a local build finds the
 * game server, pictures and downloads, on whatever port it is served and on emulated devices too.
 */
export const address = (setting: string): string => (setting.startsWith('/') ? location.origin + setting : setting);

export const SERVER = address(settings.server_url);
/** The content network's root, the game's own pictures there, and those that the maker's games share. */
export const CDN = address(settings.cdn_url);
export const PICTURES = `${CDN}skarn_vald/`;
export const SHARED_PICTURES = `${CDN}common/`;
export { settings };
