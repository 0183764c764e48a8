import { showDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlEncode } from '#core/values/texts';
import type { FormManager } from '#forms/manager/formManager';
import { type FileStatus, fileStatuses } from '#forms/uploads/fileRecords';
import type { NamedFile, UnsentFile } from '#forms/uploads/uploadAnswer';
import type { FileUploadPanel } from '../upload/fileUploadPanel';

/** Holds a list for each panel, under its item id. */
type StatusMap = Record<string, FileStatus[]>;

interface Wrapper {
  config: { fm: FormManager };
  formPanel?: HTMLElement;
  isEnding?: boolean;
}

const marker = '[wux-type^="formField_UPLOADPANEL"]';

/** In view mode another component stands in the place of a panel. */
const panelsAmong = (components: unknown[], itemIds?: string[]): FileUploadPanel[] =>
  (components as (FileUploadPanel | null)[])
    .filter((component) => component !== null && 'uploadCmp' in component)
    .filter(({ itemId }) => !itemIds || itemIds.includes(itemId));

const statusMap = (panels: FileUploadPanel[], hasNames = false): StatusMap =>
  Object.fromEntries(
    panels.map((panel) => [panel.itemId, fileStatuses(panel.getFileStatus(), hasNames)]),
  );

/** Tells what the panels held, and empties them. A form's handler can keep the files. */
function clear(panels: FileUploadPanel[]): StatusMap {
  const held = statusMap(panels, true);
  for (const panel of panels) panel.removeAll();
  return held;
}

/** These are a wrapper's operations on upload panels. Most get the components among which they look for them. */
export const wrapperUploads = {
  getUploadPanelCmp(this: Wrapper): unknown[] {
    return [...(this.formPanel?.querySelectorAll(marker) ?? [])].map(
      ({ parentElement }) => parentElement?.parentCt ?? null,
    );
  },

  getUploadPanelFileStatus: (components: unknown[], itemIds?: string[]): StatusMap =>
    statusMap(panelsAmong(components, itemIds)),

  getUploadPanelQueuedState(components: unknown[]): [{ id: string[]; count: number }] {
    const id = panelsAmong(components).flatMap((panel) => panel.getQueue().map((file) => file.id));
    return [{ id, count: id.length }];
  },

  /** Marks every panel that lacks its files, and not only the first one. */
  validateUploadPanel: (components: unknown[]): boolean =>
    panelsAmong(components)
      .filter(({ hidden }) => !hidden)
      .map((panel) => panel.validate())
      .every(Boolean),

  resetUploadPanel: (components: unknown[]): StatusMap => clear(panelsAmong(components)),

  /** Without item ids no panel is meant. */
  clearUploadPanel: (components: unknown[], itemIds: string[] = []): StatusMap =>
    clear(panelsAmong(components, itemIds)),

  /** The handler runs when all files are stored. */
  uploadFile(this: Wrapper, state: string, handler?: (result: 'uploaded') => void): void {
    this.config.fm.uploadFile(state, () => handler?.('uploaded'));
  },

  /** Each file says by itself how it goes. At the end, the user is led to the first one that has failed. */
  showUpload(this: Wrapper): (left: UnsentFile<NamedFile>[]) => void {
    return (left) => {
      const failed = left.find(({ message }) => message);
      // Whoever closes the form stops its upload, too.
      if (!failed || this.isEnding) return;
      const row = this.formPanel?.querySelector('.vq-file[data-state="failed"]');
      if (row?.getClientRects().length) row.scrollIntoView({ block: 'center' });
      else {
        const title = frameworkText('LBL_ERROR', 'Error');
        const message = htmlEncode(`${failed.file.name}: ${failed.message}`);
        showDialog({ dialogType: 'ERROR', title, message });
      }
    };
  },
};

export type WrapperUploads = typeof wrapperUploads;
