import { VLCR } from '../../core/registries/componentRegistry';
import { vq } from '../../core/root';
import { DialogBox, type DialogConfiguration } from './dialogBox';
import type { WindowConfiguration } from './windowConfiguration';

/** A message or a question over the page. It stays until a handler closes it. */
export class Dialog extends DialogBox {
  protected override getWindowSettings(): WindowConfiguration {
    const { dialogType = '', closeInd = true }: DialogConfiguration = this;
    return {
      ...super.getWindowSettings(),
      cssClass: `vq-dialog-window vq-dialog-window--${dialogType.toLowerCase()}`,
      enableEscapekey: closeInd,
    };
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'MODAL_DIALOG' }, Dialog);
vq.Dialog = Dialog;
