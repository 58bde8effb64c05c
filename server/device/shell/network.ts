import type { NetworkInformation } from '../../../src/platform/device';

// Stored for this window, so that the game can also be started offline.
const KEY = 'emulator_offline';
const isOffline = (): boolean => sessionStorage.getItem(KEY) !== null;

/** Sends a request even while the device is offline, since the emulated device's files are on the server. */
export const localFetch = window.fetch.bind(window);

export const network: NetworkInformation = {
  get connectionType() {
    return navigator.onLine ? 'wifi' : 'none';
  },
};

export function setOnline(online: boolean): void {
  if (online) sessionStorage.removeItem(KEY);
  else sessionStorage.setItem(KEY, 'true');
  window.dispatchEvent(new Event(online ? 'online' : 'offline'));
}

/** Makes requests fail while the device is offline. */
export function emulateNetwork(): void {
  const isOnline = () => !isOffline() && Reflect.get(Navigator.prototype, 'onLine', navigator);
  Object.defineProperty(navigator, 'onLine', { get: isOnline });
  window.fetch = (...request) =>
    isOffline() ? Promise.reject(new TypeError('Failed to fetch')) : localFetch(...request);
  const { send } = XMLHttpRequest.prototype;
  XMLHttpRequest.prototype.send = function (body) {
    if (isOffline()) setTimeout(() => fail(this));
    else send.call(this, body);
  };
}

/** Ends a request as a lost connection does. The library of the sockets only looks at the state. */
function fail(request: XMLHttpRequest): void {
  Object.defineProperty(request, 'readyState', { value: XMLHttpRequest.DONE });
  request.dispatchEvent(new Event('readystatechange'));
  request.dispatchEvent(new ProgressEvent('error'));
}
