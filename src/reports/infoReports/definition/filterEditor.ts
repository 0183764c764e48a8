import { frameworkText } from '#core/texts/frameworkText';
import type { FormField } from '#forms/contract/field';
import type { FormManager } from '#forms/manager/formManager';
import { amountToEdit } from '#forms/values/numbers/plainAmount';
import { isNoChoice } from '#forms/values/options/optionList';
import { type ReportColumn, settingsOf } from '../records';
import type { Filter } from './filterRows';
import { criteriaOf, editor, readFilter, valueFieldsOf } from './filterRules';

export const addButton = 'REPORT_FILTER_ADD_BTN';

const dateFields = [editor.date, editor.secondDate];
const valueFields = [editor.text, ...dateFields, editor.lookup];

interface Button extends FormField {
  setText?(text: string): void;
  setTooltip?(text: string): void;
}

/** The fields in which the user enters a new filter, or changes that of a row. */
export class FilterEditor {
  /** The column whose row is being changed. Undefined while the editor adds filters. */
  editedColumn?: string;
  /** The values of that row, as the editor first showed them. */
  private opened = '';
  /** The add button's own text, kept from the first time that a row is changed. */
  private addLabel?: string;

  constructor(private readonly form: FormManager) {}

  /** True if the rows have all that the user has entered here. */
  get isDone(): boolean {
    if (this.editedColumn !== undefined) {
      return this.written === this.opened && this.wrongDates().length === 0;
    }
    const { model } = this.form;
    return [editor.column, editor.text].every((itemId) => isNoChoice(model.getValue(itemId)));
  }

  columnOf(id: unknown): ReportColumn | undefined {
    return settingsOf(this.form).COLUMNS?.find(({ ID }) => ID === id);
  }

  read() {
    const emptied = Object.fromEntries(this.wrongDates().map((itemId) => [itemId, '']));
    return readFilter({ ...this.form.getModelData(), ...emptied });
  }

  /** Offers the criteria of the chosen column. The value is only kept if the type stays the same. */
  followColumn(): void {
    const { form } = this;
    const dataType = this.columnOf(form.model.getValue(editor.column))?.DATA_TYPE ?? '';
    if (dataType !== form.model.getValue(editor.dataType)) {
      const typed = form.model.getValue(editor.dataType) ? valueFields : [];
      form.clearValues([editor.criterion, ...typed]);
    }
    form.model.setValue(editor.dataType, dataType, true);
    const criteria = criteriaOf(dataType);
    form.updateComboRawStore(editor.criterion, [...criteria.keys()], [...criteria.values()]);
    this.showValueFields();
  }

  showValueFields(): void {
    const shown = this.shownFields();
    for (const itemId of valueFields) this.form.setVisibleFields([itemId], shown.includes(itemId));
  }

  edit({ FILTERCOLUMN, FILTERCRITERIA, DATA }: Filter): void {
    const { model } = this.form;
    this.clear();
    model.setValue(editor.column, FILTERCOLUMN, true);
    this.followColumn();
    model.setValue(editor.criterion, FILTERCRITERIA, true);
    this.showValueFields();
    const shown = this.shownFields();
    const text = model.getValue(editor.dataType) === 'float' ? amountToEdit(DATA) : DATA;
    const parts = shown.length > 1 ? text.split(',') : [text];
    for (const [index, itemId] of shown.entries()) model.setValue(itemId, parts[index] ?? '', true);
    this.editedColumn = FILTERCOLUMN;
    this.opened = this.written;
    this.addLabel ??= this.form.findField(addButton)?.elemLabel;
    this.labelButton(frameworkText('LBL_UPDATE_FILTER', 'Update'));
    this.form.focus(editor.criterion);
  }

  /** Empties the editor, which then adds filters again. */
  clear(): void {
    if (this.editedColumn !== undefined) this.returnToAdding(this.addLabel);
    this.form.clearValues(Object.values(editor));
    this.followColumn();
  }

  returnToAdding(label = frameworkText('LBL_SAVE')): void {
    this.editedColumn = undefined;
    this.labelButton(label);
  }

  private get written(): string {
    const { model } = this.form;
    return JSON.stringify(Object.values(editor).map((itemId) => model.getValue(itemId) ?? ''));
  }

  /** While a date field shows an invalid text, it still holds its last valid date. */
  private wrongDates(): string[] {
    return dateFields.filter((itemId) => this.form.validateFields(itemId) === false);
  }

  private shownFields(): string[] {
    const { model } = this.form;
    return valueFieldsOf(model.getValue(editor.dataType), model.getValue(editor.criterion));
  }

  private labelButton(text: string): void {
    const button: Button | null = this.form.findField(addButton);
    button?.setText?.(text);
    button?.setTooltip?.(text);
  }
}
