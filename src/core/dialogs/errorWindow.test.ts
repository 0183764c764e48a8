/*
 * Checks that the error window uses a dialog class registered beforehand, hands it the message
 * with its markup, and closes it through the OK handler.
 */
import { expect, test } from 'vitest';
import type { DialogConfig } from '../needs';
import { vq } from '../root';

test('the dialog that a binding brought shows the error, markup and all', async () => {
  const steps: unknown[] = [];
  class BindingDialog {
    constructor(readonly config: DialogConfig) {}
    show() {
      steps.push(this.config.dialogType, this.config.message);
      this.config.okHandler?.();
    }
    close() {
      steps.push('closed');
    }
  }
  vq.Dialog = BindingDialog;
  // Imported only now, because loading the dialog module fills `vq.Dialog` if it's still empty.
  const { showErrorWin } = await import('./errorWindow');
  showErrorWin('Refused<br/>7');
  expect(steps).toEqual(['ERROR', 'Refused<br/>7', 'closed']);
});
