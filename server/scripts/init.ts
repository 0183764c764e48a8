import { appContainers } from '../actions/apps';
import { scriptValue } from '../answer';
import type { Marketplace } from '../marketplace';

/** What the app's holders get at the start. The metadata sync sends it again, by these types. */
export const holderValues = ({ workspaces, moduleIds, favouriteApps }: Marketplace) => ({
  JSLOADER: {
    URL_CONTEXT_ROOT: '@URL@/fulfilment/',
    ...Object.fromEntries(
      moduleIds.map((id) => [id, { URL: `module/${id}.js`, DPNDS: [], preserveOrder: 'Y' }]),
    ),
  },
  WORKSPACES: { WORKSPACES: workspaces },
  MENU: { MENU_METADTA: [] },
  APP_: { ALL_APPS: [], ...appContainers({ favouriteApps }) },
  ENTITLEMENT: [{ PRODUCT: 'VUSER', SUBPROD: 'VUSER', FUNCTION: 'VSBLTY' }],
  GLOBAL_CURRENCY: { INR: '2' },
});

export function initScript(marketplace: Marketplace): string {
  const values = holderValues(marketplace);
  const calls = {
    // The workspaces are filtered by device when they are given, so the device comes first.
    'workspace.metadata.setDevice': marketplace.settings.setDevice,
    'workspace.metadata.setApplicationNodeStr': values.WORKSPACES,
    'metadata.jsfilesLoader.setJsFilesLoaderMetadata': values.JSLOADER,
    'metadata.menu.initalize': values.MENU,
    'metadata.appcontainer.setAppContainerMetadta': values.APP_,
    'entitlement.setEntitlementMetadata': values.ENTITLEMENT,
    'globalcurrency.metadata.setCurrDecimalPlaceList': values.GLOBAL_CURRENCY,
    'globalcurrency.metadata.setDefaultCurrency': 'INR',
  };
  return Object.entries(calls)
    .map(([setter, value]) => `vq.${setter}(${scriptValue(value)});`)
    .join('\n');
}
