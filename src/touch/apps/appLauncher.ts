import { Observable } from '#core/events/observable';
import { publish } from '#core/registries/publish';
import { launchApp } from '#kit/launching/launchApp';
import { launchState } from '#kit/layouts/launchState';
import type { AppRecord } from '#metadata/holders/appContainers';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';

/** Opens an app, unless its handler refuses. Handlers get the launcher as `this`. */
export class AppLauncher extends Observable {
  declare appMetadata: AppRecord;

  constructor(launch: { appDetails: AppRecord; evt?: unknown }) {
    super(launch);
  }

  override construct({ appDetails }: { appDetails: AppRecord }): void {
    super.construct();
    this.appMetadata = appDetails;
    launchApp(appDetails, (launch) => launchState.launchService?.(launch), this);
  }

  /** Returns the modules of a workspace. */
  getScriptsForDownload(workspaceId: string): string | string[] {
    if (!workspaceId) return downloadProvider.getConstant('TFD');
    return downloadProvider.getMergedArray(['TFD', `WSPACE_${workspaceId}`]);
  }
}

publish('vq.lib.appContainerHandler', AppLauncher);
