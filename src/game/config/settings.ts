import settings from '../../../settings.json';

/**
 * Returns the full URL of a setting. One without a host is on the server of the page, so that a local build works on
 * any port and on emulated devices.
 */
export const fullAddress = (setting: string): string => (setting.startsWith('/') ? location.origin + setting : setting);

export const SERVER_URL = fullAddress(settings.server_url);
/** URLs on the content network: its root, the game's own images, and those that all games of the company share. */
export const CDN_URL = fullAddress(settings.cdn_url);
export const PICTURES_URL = `${CDN_URL}skarn_vald/`;
export const SHARED_PICTURES_URL = `${CDN_URL}common/`;
export { settings };
