import { joinAddress } from '#core/paths/join';
import { container } from '../../container/container';
import { promptServerDetails } from '../../lifeCycle/nativeDialogs';
import { getDomainUrl, setting } from '../../settings/settings';

/**
 * Every visit of the landing page starts with the configured server. If there is none, the user is
 * asked.
 */
export function chooseServer(): void {
  const server = setting('default-server');
  localStorage.setItem('appUrl', server && joinAddress(server, 'fulfilment/'));
  // The prompt suggests the last address, so that the user need not type it at every start.
  if (server) localStorage.setItem('appServer', server);
  container.on('deviceready', () => {
    if (!getDomainUrl()) promptServerDetails();
  });
}
