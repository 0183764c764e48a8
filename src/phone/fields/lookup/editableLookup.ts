import { frameworkText } from '#core/texts/frameworkText';
import './editableLookup.css';
import './wux-editablelookup.vqtpl';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { VFEC } from '#forms/formEvents';
import { rowOf } from '#forms/rows/fieldAddress';
import { listen } from '#kit/document/listen';
import type { ModalWindow } from '../../windows/modalWindow';
import { FormElements } from '../base/formElements';
import { registerField } from '../base/registerField';

type PickedRow = Record<string, unknown>;

/** Takes a typed text, or the key of a row that the user picks from a widget's list. */
export class EditableLookup extends FormElements {
  declare searchLbl: string;
  /** The lookup window reads these two, and sets `modalObj`. */
  lookUpComp?: boolean;
  declare fullScreenInd: boolean;
  modalObj?: ModalWindow;
  /** Runs after each drawing in the form designer. */
  lookUpAfterLoad?: unknown;

  override massageFieldSpecificMD(): void {
    this.searchLbl = frameworkText('LBL_SEARCH');
    this.fullScreenInd = vq.util.stringToBoolean(this.resizableInd);
    this.own(() => this.modalObj?.hideModal());
  }

  override generateFieldSpecificEvents(): void {
    this.followTyping({
      // The user may be on the way to the list, so leaving shows no mark.
      take: (entered) => {
        this.updateValue(entered);
        this.clearInvalid();
      },
    });
    if (!this.formManager.designerMode) this.addLookupClick();
    else if (typeof this.lookUpAfterLoad === 'function') this.lookUpAfterLoad();
  }

  override getFieldValue(): string {
    return String(super.getFieldValue());
  }

  /** An independent lookup takes no typed text, unless code has enabled it. */
  override showState(): void {
    super.showState();
    if (this.itemType === 'INDPNDNT_LKUP' && !this.enabledByCode) {
      this.control.attr('disabled', 'disabled');
    }
  }

  dblClickHandler(_rowIndex: number, row: PickedRow): void {
    this.takeRow(row);
    this.raise(VFEC.CLEAR_LOOKUP);
  }

  /** Serves a lookup window that has buttons. It is called on a context that names the field. */
  buttonHandler(this: { ptScope: EditableLookup }, buttonId: string, row: PickedRow): void {
    const field = this.ptScope;
    field.takeRow(row, buttonId);
    field.clearInvalid();
    field.raise(VFEC.CLEAR_LOOKUP);
  }

  private addLookupClick(): void {
    listen(this.drawing, this.cell, 'click', '[data-item-id="vq-lookup-search"]', () => {
      if (!this.takesInput()) return;
      this.labels.raise(true);
      this.lookUpComp = true;
      vq.showLookupWin(this);
    });
  }

  /** The form's handler sees the whole row before the value changes. */
  private takeRow(row: PickedRow, ...details: unknown[]): void {
    const { widgetId, dsKeyColumnId = '' } = this;
    row.__LOOKUP_NAME = widgetId;
    this.raise(VFEC.AFTER_SELECT, row, ...details);
    const key = Object.hasOwn(row, dsKeyColumnId) ? row[dsKeyColumnId] : undefined;
    if (!isEmpty(key)) this.updateValue(htmlDecode(key));
  }

  /** Unlike other events, these name the form also outside a row. */
  private raise(event: string, ...values: unknown[]): void {
    const [index, formId = this.formId] = rowOf(this.address);
    this.formManager.handlerEvent(event, this.itemId, ...values, index, formId);
  }
}

registerField('vq.lib.EditableLookup', EditableLookup, ['wux-editablelookup', 'wux-lookup'], {
  templateName: 'wux-editablelookup',
  failureKey: 'ERR_VALID_SELECT',
});
