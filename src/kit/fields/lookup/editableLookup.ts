import { latestPress } from '#core/events/presses';
import { frameworkText } from '#core/texts/frameworkText';
import { decodeIfText } from '#core/values/texts';
import { VFEC } from '#forms/formEvents';
import { element } from '../../document/element';
import { listen } from '../../document/listen';
import { buttonAt } from '../../document/markup/buttons';
import { filterLookup } from '../../lists/lookupFilter';
import { fieldBinding } from '../binding';
import { TextField } from '../text/textField';
import { fixedId } from '../textButton/textButton';
import { takePicks } from './pickHandler';

type PickedRow = Record<string, unknown>;

/** Returns a function that tells whether the user has pressed a button since this call. */
function watchForButton(): () => boolean {
  const before = latestPress;
  return () => {
    if (latestPress === before || !(latestPress?.target instanceof Element)) return false;
    return buttonAt(latestPress.target) !== null;
  };
}

/** Takes a typed text, or the key of a row that the user picks from a widget's list. */
export class EditableLookup extends TextField {
  widgetId?: string;
  dsKeyColumnId?: string;
  /** What the user has typed since the field last got a value. The list shows only rows that contain it. */
  declare private typedText: string;
  /** Set while the list is open. */
  private closeLookup?: () => void;

  protected override build(): void {
    super.build();
    this.createLookup();
    this.own(() => this.closeLookup?.());
  }

  createLookup(): void {
    const [input] = this.getFormField() as JQuery<HTMLInputElement>;
    if (!input) return;
    const search = element('button', {
      ...fixedId(this.pageIds, 'LOOKUP_SEARCH'),
      type: 'button',
      class: 'vq-icon-button flaticon-search',
      'aria-label': frameworkText('LBL_SEARCH', 'Search'),
    });
    input.after(search);
    listen(this, search, 'click', () => this.openLookup());
    let hasPressedButton = watchForButton();
    listen(this, input, 'input', () => {
      this.typedText = input.value;
      hasPressedButton = watchForButton();
    });
    // The text has been stored by now, and the user can check it against the list. But a button may send it, and what
    // they then chose would only stand in the field.
    listen(this, input, 'change', () => {
      if (!hasPressedButton()) this.openLookup();
    });
  }

  /** A late answer may lock the field while its list is open. */
  override showState(): void {
    super.showState();
    if (this.isDisabled()) this.closeLookup?.();
  }

  protected override showValue(value: unknown): void {
    super.showValue(value);
    this.typedText = '';
  }

  private openLookup(): void {
    if (this.closeLookup || this.hasEnded || this.isDisabled()) return;
    const { widgetId = '', dsKeyColumnId, typedText } = this;
    const forgetFilter = filterLookup({
      ...{ widgetId, dsKeyColumnId, lookUpComp: true },
      getFieldValue: () => typedText,
    });
    const endPicks = takePicks(widgetId, (row: PickedRow) => this.takeRow(row));
    this.closeLookup = fieldBinding().showLookup({
      widgetId,
      title: this.labelText,
      onClose: () => {
        this.closeLookup = undefined;
        forgetFilter();
        endPicks();
      },
    });
  }

  /** The form's handler sees the whole row before the value changes. */
  private takeRow(row: PickedRow): void {
    const { widgetId, dsKeyColumnId = '', formId } = this;
    row._LOOKUP_NAME = widgetId;
    this.raiseFormEvent(VFEC.AFTER_SELECT, row, formId);
    if (this.hasEnded) return;
    const key = Object.hasOwn(row, dsKeyColumnId) && row[dsKeyColumnId];
    if (key) this.setValue(decodeIfText(key), true);
    this.raiseFormEvent(VFEC.CLEAR_LOOKUP, formId);
    this.closeLookup?.();
  }
}
