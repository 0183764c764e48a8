import { usePlainDialog } from '#core/dialogs/dialog';
import { globalEvents } from '#core/events/observable';
import { VLCR } from '#core/registries/componentRegistry';
import { metaDataSyncReady, whenReady } from '#core/startup/ready';
import { queryParameter } from '#core/values/encoding';
import { tellStartFailure } from '#device/startUp/startFailure';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { prefetchModules } from '#metadata/moduleLoading/prefetch';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { workspaceModule } from '../managers/workspaceModule';
import { templateModuleKeys } from '../templates/moduleKeys';
import { browserClasses } from './browserClasses';
import { watchMissingFiles } from './missingFiles';

let isStarted = false;

function startModules(): string[] {
  const binding = systemPreferences.getFramework()?.toUpperCase();
  return [
    ...(systemPreferences.isBackwardCompatibilityEnabled() ? ['VQ_BACKWARD_COMPATIBILITY_JS'] : []),
    'VQ_READY',
    `IMPL_${binding}_READY`,
    `IMPL_APPL_${preferences.getLayout()}_${binding}`,
  ];
}

/**
 * Until the sync has ended, the page has nothing else to do. Only the modules of the known first
 * screen are loaded, since an address may name any workspace.
 */
function prefetchScreens(): void {
  const [first] = location.hash ? [] : workspaceMetadata.getWorkspaces();
  const ofWorkspace = first ? [workspaceModule(first)] : [];
  prefetchModules([...startModules(), ...templateModuleKeys(), ...ofWorkspace]);
}

/** Every change of the network causes another sync, but the screens start only once. */
function startScreens(): void {
  if (isStarted) return;
  isStarted = true;
  watchMissingFiles();
  WUXDOWNLOADMGR.requestScripts(startModules(), () => {
    try {
      buildViewport();
      usePlainDialog(false);
    } catch (error) {
      tellStartFailure(error);
    }
  });
}

/** The viewport adds itself to the page. A page without one starts its own launcher. */
function buildViewport(): void {
  document.querySelector('#START_BAR')?.remove();
  const Viewport = VLCR.findCmp({ VIEW_TYPE: 'VIEWPORT' });
  if (!Viewport) {
    document.dispatchEvent(new CustomEvent('varnel-customlauncher'));
    return;
  }
  new Viewport({
    elem: document.querySelector('#CONTENT_DIV') as HTMLElement,
    preferredWorkspaces: queryParameter(location.search, 'preferredWorkspaces'),
    preferredInitialWorkspace: queryParameter(location.search, 'preferredInitialWorkspace'),
  });
}

function startUp(): void {
  metaDataSyncReady(startScreens);
  globalEvents.raiseEvent('metadatasync');
}

document.documentElement.classList.add(...browserClasses());
globalEvents.on('beforemetadatasync', prefetchScreens);
whenReady(startUp);
