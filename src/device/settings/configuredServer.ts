import { joinAddress } from '#core/paths/join';
import { setting } from './settings';

/** Sends all requests to the configured server. Without one, no server is chosen. */
export function useConfiguredServer(): void {
  const server = setting('default-server');
  localStorage.setItem('appUrl', server && joinAddress(server, 'fulfilment/'));
  // The prompt suggests the last address, so that the user need not type it at every start.
  if (server) localStorage.setItem('appServer', server);
}
