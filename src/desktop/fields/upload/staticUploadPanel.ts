/*
 * Shows each file as a button whose click tells the form which file was meant. The base class
 * fills the store from the field's value, and the list gets its lines from createLine.
 */
import { publish } from '#core/registries/publish';
import { VFEC } from '#forms/formEvents';
import { registerType } from '../../toolkit/base/component';
import type { Row } from '../../toolkit/data/row';
import { formField } from '../base/formField';
import { type FileLine, nameElement } from './fileList';
import { FilesField } from './filesField';

/** Lists stored files in view mode. A click on one raises CLICK with its reference. */
export class StaticUploadPanel extends formField(FilesField) {
  override initComponent(): void {
    super.initComponent();
    // The list exists only after the base class has run.
    this.list.emptyText = '--';
  }

  override createLine(row: Row): FileLine {
    const element = document.createElement('li');
    const name = nameElement('button', row) as HTMLButtonElement;
    name.type = 'button';
    this.listen(name, 'click', () => {
      // The reference number wins; without either value the event carries an empty string.
      const reference = row.get('attachmentRefNumber') || row.get('enryptedFileName') || '';
      this.raiseFormEvent(VFEC.CLICK, reference);
    });
    element.append(name);
    return { element };
  }

  /**
   * Reports every row as done, whatever its state in the queue.
   */
  override getScreenViewData(): unknown {
    return this.store.rows.map((row) => ({ shortName: row.get('shortName'), state: 'done' }));
  }
}

registerType('vq-staticuploadpanel', StaticUploadPanel);
publish('varnel.formElement.StaticUploadPanel', StaticUploadPanel);
