import { container } from '../../container/container';
import { promptServerDetails } from '../../lifeCycle/nativeDialogs';
import { useConfiguredServer } from '../../settings/configuredServer';
import { getDomainUrl } from '../../settings/settings';

/**
 * Every visit of the landing page starts with the configured server. If there is none, the user is
 * asked.
 */
export function chooseServer(): void {
  useConfiguredServer();
  container.on('deviceready', () => {
    if (!getDomainUrl()) promptServerDetails();
  });
}
