/*
 * Makes the shared dialog available as a component of the type 'UPLOAD_BOX'. It prepares options
 * but shows nothing itself: a caller passes `showConf` to the dialog's `show`, with another `msg`
 * if needed.
 */
import { Component, type Item } from '#core/components/component';
import type { Registration } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import type { BoxOptions } from './boxOptions';
import { type MessageBox, messageBox } from './messageBox';

declare global {
  interface VqComponents {
    uploadBox: Registration<{ COMP_TYPE: 'UPLOAD_BOX' }, undefined, UploadMessageBox>;
  }
}

/** Hands out the page's dialog as its first item, and says how it looks during an upload. */
export class UploadMessageBox extends Component {
  /**
   * Only declared, because `initialize` has already filled it when the constructor returns. A real
   * class field could reset it to undefined.
   */
  declare showConf: BoxOptions;

  override initialize(): void {
    // Every instance adds the same dialog, so two upload boxes cannot show two windows.
    this.addItem(messageBox as unknown as Item);
    this.showConf = {
      msg: frameworkText('ProgressUploadingWaitMsg', 'Uploading File, please wait...'),
      title: frameworkText('ProgressUploading', 'uploading Files'),
      progressText: frameworkText('LBL_SAVING', 'Saving...'),
      width: 300,
      wait: true,
      waitConfig: { interval: 200 },
      cls: 'custom',
      icon: 'ext-mb-download',
      modal: true,
    };
  }

  get box(): MessageBox {
    // Relies on `initialize` having added the dialog before any other item.
    return this.getItem(0) as unknown as MessageBox;
  }
}

VLCR.registerCmp({ COMP_TYPE: 'UPLOAD_BOX' }, UploadMessageBox);
publish('varnel.lib.UploadMessageBox', UploadMessageBox);
