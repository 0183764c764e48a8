import { showDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlEncode } from '#core/values/texts';
import type { FormManager } from '#forms/manager/formManager';
import { statusRequests } from '#forms/uploads/statusRequests';
import type { NamedFile, UnsentFile } from '#forms/uploads/uploadAnswer';
import type { FileUploadPanel } from '../upload/fileUploadPanel';

interface Wrapper {
  config: { fm: FormManager };
  formPanel?: HTMLElement;
  isEnding?: boolean;
}

const marker = '[wux-type^="formField_UPLOADPANEL"]';

/** In view mode another component stands in for a panel. */
const panelsAmong = (components: unknown[]): FileUploadPanel[] =>
  (components as (FileUploadPanel | null)[]).filter(
    (component) => component !== null && 'uploadCmp' in component,
  );

/** These are a wrapper's operations on upload panels. Most get the components among which they look for them. */
export const wrapperUploads = {
  ...statusRequests(panelsAmong, (panel) => panel.getFileStatus()),

  getUploadPanelCmp(this: Wrapper): unknown[] {
    return [...(this.formPanel?.querySelectorAll(marker) ?? [])].map(
      ({ parentElement }) => parentElement?.parentCt ?? null,
    );
  },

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

  /** The handler runs when all files are stored. */
  uploadFile(this: Wrapper, state: string, handler?: (result: 'uploaded') => void): void {
    this.config.fm.uploadFile(state, handler && (() => handler('uploaded')));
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
