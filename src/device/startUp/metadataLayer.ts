import type { Preferences, SystemPreferences, WorkspaceMetadata } from '#core/needs';
import { vq } from '#core/root';

interface AllSettings {
  getSettings(): Record<string, unknown>;
  setSettings(settings: Record<string, unknown>): void;
}

interface UserPreferences extends Preferences, AllSettings {
  getLayout(): string | null;
  setApplicaionLayout(layout: string | null): void;
  getCurrentTheme(): string | null;
  getLoggedInUserName(): string | null;
}

interface WorkspaceHolder extends WorkspaceMetadata {
  setControllerUrl(address: string): void;
  setContextRoot(address: string): void;
  setDevice(code: string): void;
}

declare global {
  interface VqRoot {
    downloadProvider: VqDownloadProvider;
    templateManager: VqTemplateManager;
  }
  interface VqDownloadProvider {
    reInitConstantobj(): void;
  }
  interface VqTemplateManager {
    reInitIsJsFile(): void;
  }
  interface ModuleDownloads {
    requestScripts(
      node: string | string[],
      callback?: (() => void) | null,
      type?: string | null,
      scope?: unknown,
    ): void;
    /** The ids of the modules that were requested and have not come, but may still do so. */
    readonly awaited?: ReadonlySet<string>;
  }
  /** Listeners of "vq.hybrid.lazyChanges" replace this. */
  var WUXDOWNLOADMGR: ModuleDownloads;
}

/**
 * The holders of the layer above, which the start-up fills. The home page has loaded them before.
 */
export const metadataLayer = {
  get preferences() {
    return vq.preferences as UserPreferences;
  },
  get systemPreferences() {
    return vq.systempreferences as SystemPreferences & AllSettings;
  },
  get workspace() {
    return vq.workspace?.metadata as WorkspaceHolder;
  },
};
