import { MessageBus } from '#core/bus/messageBus';
import { id } from '#core/values/ids';
import './moduleLoading/appSelectorRegistry';
import { DownloadManager } from './moduleLoading/downloadManager';
import { downloadProvider } from './moduleLoading/downloadProvider';
import { userPrefLazyChangesListener } from './preferences/userPreferences';
import './timeZones/timeZoneManager';

// Every binding needs these files of this layer. The module of each binding's view base imports
// them.

/**
 * A new manager has no loaded modules, so each module is requested again with the server's current
 * list.
 */
function startModulesAnew(): void {
  globalThis.WUXDOWNLOADMGR = new DownloadManager();
  downloadProvider.reInitConstantobj();
}

startModulesAnew();

const lazyChanges = 'vq.hybrid.lazyChanges';
MessageBus.subscribe(lazyChanges, `vq.hybrid${id()}`, undefined, startModulesAnew);
MessageBus.subscribe(lazyChanges, `vq.env.network${id()}`, undefined, userPrefLazyChangesListener);
