import { showDialog } from '#core/dialogs/dialog';
import { VLCR } from '#core/registries/componentRegistry';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlEncode } from '#core/values/texts';
import type { FormManager } from '#forms/manager/formManager';
import { statusRequests } from '#forms/uploads/statusRequests';
import type { NamedFile, UnsentFile } from '#forms/uploads/uploadAnswer';
import { checkUploadPanels } from '#forms/uploads/uploadPanels';
import { fileStateOf } from '../../fields/upload/fileQueue';
import type { UploadPanel } from '../../fields/upload/uploadPanel';
import type { Container } from '../../toolkit/base/container';
import { type FormComponent, itemsIn } from '../items/findItems';

const panelsAmong = (components: unknown[]): UploadPanel[] =>
  (components as FormComponent[])
    .filter(({ xtype }) => xtype === 'wux-fileuploadpanel')
    .map((component) => component as unknown as UploadPanel);

interface Wrapper {
  config: { fm: FormManager };
  wrapperPanel: Container;
}

/**
 * Covers the page during an upload, which the user can stop, as its answer may never come. The returned function
 * uncovers the page, and shows which files have not been stored.
 */
function showUpload(this: Wrapper): (left: UnsentFile<NamedFile>[]) => void {
  const owner = VLCR.createInstance({ COMP_TYPE: 'UPLOAD_BOX' }, undefined);
  const panels = panelsAmong(itemsIn(this.wrapperPanel, this.config.fm));
  owner?.box.show({
    ...owner.showConf,
    buttons: { cancel: frameworkText('LBL_CANCEL', 'Cancel') },
    fn() {
      for (const { uploader } of panels) uploader.stopAll();
    },
  });
  return (left) => {
    owner?.box.hide();
    owner?.destroy();
    // A file without a message was stopped or refused by the user, who knows why it is missing.
    const lines = left.flatMap(({ file, message }) => (message ? `${file.name}: ${message}` : []));
    if (lines.length === 0) return;
    const title = frameworkText('LBL_ERROR', 'Error');
    showDialog({ dialogType: 'ERROR', title, message: lines.map(htmlEncode).join('<br>') });
  };
}

/** The methods of a wrapper for upload panels. Most get the components in which they search for them. */
export const wrapperUploads = {
  ...statusRequests(panelsAmong, ({ store }) => store.entries),

  getUploadPanelCmp(this: Wrapper): FormComponent[] {
    return itemsIn(this.wrapperPanel, this.config.fm);
  },

  getUploadPanelQueuedState(components: unknown[]): [{ id: unknown[]; count: number }] {
    const rows = panelsAmong(components).flatMap(({ store }) => store.rows);
    const id = rows.filter((row) => fileStateOf(row) === 'queued').map((row) => row.get('id'));
    return [{ id, count: id.length }];
  },

  /** Marks every panel in which files are missing, and not only the first one. */
  validateUploadPanel(components: unknown[]): boolean {
    const panels = panelsAmong(components);
    return checkUploadPanels(panels.filter((panel) => panel.rendered && panel.isVisible()));
  },

  /** Uploads the files. The handler runs when all of them have been stored. */
  uploadFile(this: Wrapper, state: string, handler?: (result: 'uploaded') => void): void {
    this.config.fm.uploadFile(state, handler && (() => handler('uploaded')));
  },

  showUpload,
};

export type WrapperUploads = typeof wrapperUploads;
