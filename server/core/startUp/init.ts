import type { Context } from '../marketplace';
import { merge } from '../merge';
import { scriptValue } from '../transport/answer';
import { marks } from '../transport/marks';
import { versionOf } from '../versions';
import { packageModules } from './modules';

function moduleList({ modules, dependencies }: Context) {
  const packaged = packageModules();
  const ids = [...packaged, ...modules.keys()];
  // At the address of a module in its package, the app takes the package's own.
  const folderOf = (id: string) =>
    packaged.includes(id) && modules.has(id) ? 'module/own' : 'module';
  const entry = (id: string) => ({
    URL: `${folderOf(id)}/${id}.js`,
    DPNDS: dependencies.get(id) ?? [],
    preserveOrder: 'Y',
  });
  return {
    URL_CONTEXT_ROOT: `${marks.url}/fulfilment/`,
    ...Object.fromEntries(ids.map((id) => [id, entry(id)])),
  };
}

/** Returns the values that the app's holders get at the start. The sync sends them again, under these types. */
export function holderValues(context: Context) {
  const standard = {
    JSLOADER: moduleList(context),
    WORKSPACES: { WORKSPACES: context.workspaces.map((one) => ({ ...one, ...versionOf(one) })) },
    MENU: { MENU_METADTA: [] },
    APP_: { ALL_APPS: [] },
    ENTITLEMENT: [{ PRODUCT: 'VUSER', SUBPROD: 'VUSER', FUNCTION: 'VSBLTY' }],
    GLOBAL_CURRENCY: { INR: '2' },
    TARVO: [],
  };
  return context.features.reduce(
    (values, { holders }) => merge(values, holders?.(context)),
    standard,
  );
}

export function initScript(context: Context): string {
  const values = holderValues(context);
  const calls = {
    // The holder filters the workspaces by device as soon as it gets them, so the device comes first.
    'workspace.metadata.setDevice': context.settings.setDevice,
    'workspace.metadata.setApplicationNodeStr': values.WORKSPACES,
    'metadata.jsfilesLoader.setJsFilesLoaderMetadata': values.JSLOADER,
    'metadata.menu.initalize': values.MENU,
    // The search leaves out entries that the menu doesn't have.
    'metadata.tarvo.setTarvoMetaData': values.TARVO,
    'metadata.appcontainer.setAppContainerMetadta': values.APP_,
    'entitlement.setEntitlementMetadata': values.ENTITLEMENT,
    'globalcurrency.metadata.setCurrDecimalPlaceList': values.GLOBAL_CURRENCY,
    'globalcurrency.metadata.setDefaultCurrency': 'INR',
  };
  return Object.entries(calls)
    .map(([setter, value]) => `vq.${setter}(${scriptValue(value)});`)
    .join('\n');
}
