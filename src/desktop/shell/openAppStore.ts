import { vq } from '#core/root';
import { tellFailedModule } from '#kit/windows/failedModule';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';

/** The functions that open the store. All but the first concern the workspace on show. */
export interface StoreEntries {
  initAppstore(): void;
  updateAppstore(): void;
  deleteAppstore(): void;
}

declare global {
  interface VqRoot {
    appstore?: { Jsutil?: Partial<StoreEntries> };
  }
}

function enterStore(operation: keyof StoreEntries): void {
  WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['APPSTORE']), () => {
    const store = vq.appstore?.Jsutil;
    if (store?.[operation]) store[operation]();
    else tellFailedModule(`varnel.appstore.Jsutil.${operation}`);
  });
}

/** Opens the store in which users add workspaces. */
export const openAppStore = (): void => enterStore('initAppstore');

/** Opens the store for the workspace on show, which the user has made. */
export const changeWorkspace = (): void => enterStore('updateAppstore');

export const removeWorkspace = (): void => enterStore('deleteAppstore');
