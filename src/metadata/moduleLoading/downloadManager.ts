import { globalEvents } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import type { Registration } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { encryptionModuleFailed } from '#core/server/sendWhenSealable';
import { frameworkText } from '#core/texts/frameworkText';
import { isArray } from '#core/values/kinds';
import { moduleList } from '../holders/moduleList';
import { type BatchParameters, type FileProgress, scriptLoader } from './scriptLoader';

declare global {
  interface VqComponents {
    progressBar: Registration<
      { COMP_TYPE: 'PROGRESS_BAR'; LAYOUT: 'CIRCULAR' },
      { urls: string },
      ProgressBar
    >;
  }
  interface VqCore {
    downloadManager: typeof DownloadManager;
  }
}

interface ProgressBar extends FileProgress {
  initializeProgressBar(): void;
  stopProgressBar(): void;
}

const idsOf = (node: string | string[]): string[] => (isArray(node) ? node : [node]);

const filesOf = (moduleId: string): string[] =>
  moduleList.getJsMetaData(moduleId).split(',').filter(Boolean);

function createProgressBar(urls: string): ProgressBar | undefined {
  const Bar = VLCR.findCmp({ COMP_TYPE: 'PROGRESS_BAR', LAYOUT: 'CIRCULAR' });
  return Bar && new Bar({ urls });
}

/** Loads each module once, when a screen first needs it. */
export class DownloadManager implements ModuleDownloads {
  /** The ids of the loaded modules. */
  downloadedNodes: string[] = [];
  totalNodes = moduleList.getTotalCount();
  defaultType = 'js';
  /** A file that several modules need runs only once. */
  private readonly loadedAddresses = new Set<string>();
  /**
   * The modules that have not come, but may still do so. A widget that waits for the business code of its screen
   * requests them again. Other requests leave them out, or each would have to wait for them.
   */
  readonly awaited = new Set<string>();

  /**
   * The callback always runs, because the start-up continues without a module that cannot be
   * loaded.
   */
  requestScripts(
    node: string | string[],
    callback?: (() => void) | null,
    type?: string | null,
    scope?: unknown,
  ): void {
    const finish = () => {
      if (idsOf(node).includes('VQ_ENCRYPTION')) releaseRequestsWithoutKey();
      runSafely(() => callback?.call(scope));
    };
    const kind = type || this.defaultType;
    const moduleIds = idsOf(node);
    const addresses = this.getNodeListFromArray(moduleIds);
    if (addresses === '') finish();
    else if (kind === 'js') this.loadScripts(moduleIds, addresses, finish);
    else if (kind === 'css') scriptLoader.css(addresses, finish);
    else LOGGER.info('Invalid type');
  }

  getNodeListFromArray(moduleIds: string[]): string {
    return moduleIds.flatMap((id) => this.processNode(id)).join(',');
  }

  getNodeList(moduleId: string): string {
    return this.processNode(moduleId).join(',');
  }

  /** Returns nothing for a module that is already loaded or not in the module list. */
  processNode(moduleId: string): string[] {
    if (this.downloadedNodes.includes(moduleId)) return [];
    return filesOf(moduleId).filter((address) => !this.loadedAddresses.has(address));
  }

  doUpdate(node: string | string[]): void {
    this.downloadedNodes = [...new Set([...this.downloadedNodes, ...idsOf(node)])];
  }

  private loadScripts(moduleIds: string[], addresses: string, finish: () => void): void {
    const progressBar = createProgressBar(addresses);
    progressBar?.initializeProgressBar();
    const { loadedAddresses } = this;
    const batch: BatchParameters = { progressUpdateRequired: false, progressBar, loadedAddresses };
    VQLOADMASKMANAGER.initiateLoadMask(batch, frameworkText('LOADING_MSG'));
    const files = new Map(moduleIds.map((id) => [id, this.processNode(id)]));
    const end = () => {
      progressBar?.stopProgressBar();
      batch.progressUpdateRequired = true;
      this.recordLoaded(files, batch);
      finish();
      VQLOADMASKMANAGER.hideLoadMask(batch);
    };
    scriptLoader.js(addresses, end, 'head', batch);
  }

  /** A module is requested again the next time if some of its files are missing. */
  private recordLoaded(
    files: Map<string, string[]>,
    { failedAddresses = [], lateAddresses = [] }: BatchParameters,
  ): void {
    for (const [id, addresses] of files) {
      this.awaited.delete(id);
      if (addresses.some((address) => failedAddresses.includes(address))) {
        LOGGER.error(`The module ${id} could not be loaded.`);
        if (addresses.some((address) => lateAddresses.includes(address))) this.awaited.add(id);
        globalEvents.raiseEvent('filemissing', id);
      } else if (addresses.length > 0) this.doUpdate(id);
    }
  }
}

function releaseRequestsWithoutKey(): void {
  if (vq.encryptHandler) return;
  encryptionModuleFailed(() => WUXDOWNLOADMGR.requestScripts('VQ_ENCRYPTION'));
}

vq.core.downloadManager = DownloadManager;
