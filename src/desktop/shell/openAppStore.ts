import { vq } from '#core/root';
import { missingStep } from '#kit/windows/missingStep';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';

declare global {
  interface VqRoot {
    appstore?: { Jsutil?: { initAppstore?(): void } };
  }
}

/** Opens the store from which users add apps and workspaces to their screen. */
export function openAppStore(): void {
  WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['APPSTORE']), () => {
    const store = vq.appstore?.Jsutil;
    if (store?.initAppstore) store.initAppstore();
    else missingStep('varnel.appstore.Jsutil.initAppstore', true);
  });
}
