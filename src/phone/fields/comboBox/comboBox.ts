import './comboBox.css';
import './wux-combobox.vqtpl';
import { findOption, isNoChoice, type Option, selectKey } from '#forms/values/options/optionList';
import { listen } from '#kit/document/listen';
import { afterPicture } from '#kit/document/page/afterPicture';
import { registerField } from '../base/registerField';
import { ChoiceField } from '../choice/choiceField';
import { ReadOnlyBox } from '../choice/readOnlyBox';

/** Offers its options in the phone's own list, and stores the chosen key. */
export class ComboBox extends ChoiceField {
  declare private select: HTMLSelectElement;
  declare private readOnlyBox: ReadOnlyBox;
  /** Until the first picture the list holds only what it shows: each entry costs the browser a lot. */
  declare private isShort: boolean;

  override massageFieldSpecificMD(): void {
    this.isShort = true;
  }

  override generateFieldSpecificEvents(): void {
    const { drawing, control } = this;
    // Only a later drawing sees this default, and hides the select entry.
    this.includeSelectInd ||= 'N';
    this.select = control[0] as HTMLSelectElement;
    this.readOnlyBox = new ReadOnlyBox(this, this.select, { 'data-combo-static': '' });
    if (this.isShort) afterPicture(drawing.whileAlive(() => this.completeList()));
    listen(drawing, control, 'change', () => this.takePicked(this.getFieldValue()));
  }

  override noteFocus(element: Element): void {
    super.noteFocus(element);
    this.completeList();
    this.hideMark();
  }

  /** A list that is drawn anew loses the focus too, though the user has not left it. */
  override noteBlur(): void {
    if (this.formCompRendered && !this.validateValue(this.getValue())) this.markInvalid();
  }

  override getFieldValue(): string {
    return this.formCompRendered ? this.select.value : '';
  }

  /** A key that is not offered leaves the list without a selection. */
  override setFieldValue(value: unknown): void {
    if (!this.formCompRendered) return;
    const option = findOption(this.options, value);
    if (option && this.isShort) this.offer([option]);
    if (option) this.select.value = option.rawKey;
    else if (isNoChoice(value, this.options)) this.select.value = selectKey;
    else this.select.selectedIndex = -1;
    this.readOnlyBox.write(option?.rawValue ?? '');
  }

  override setEnabledField(isEnabled: unknown): void {
    super.setEnabledField(isEnabled);
    if (this.isDisabled()) this.clearInvalid();
  }

  override showState(): void {
    this.readOnlyBox.showState();
    super.showState();
  }

  /** Only a new form saves on its lists. */
  override reRender(): void {
    this.isShort = false;
    super.reRender();
  }

  private completeList(): void {
    if (!this.isShort) return;
    this.isShort = false;
    const { options, select } = this;
    const { selectedIndex, value } = select;
    const shown = options.findIndex(({ rawKey }) => rawKey === value);
    this.offer(options);
    select.selectedIndex = selectedIndex > 0 ? shown + 1 : selectedIndex;
  }

  /** Puts these behind the select entry, in place of the earlier ones. */
  private offer(options: Option[]): void {
    this.select.length = 1;
    this.select.append(
      ...options.map(({ rawKey, rawValue }) => new globalThis.Option(rawValue, rawKey)),
    );
  }
}

registerField('vq.lib.ComboBox', ComboBox, ['wux-combobox'], { showsSuccess: true });
