import { showDialog } from '#core/dialogs/dialog';
import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlDecode } from '#core/values/texts';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { inRow } from '#forms/rows/fieldAddress';
import { entriesOf } from '#forms/values/options/optionList';
import { confirmation, showError, textOf } from '../dialogs';
import { isSystemReport, settingsOf } from '../records';
import { ButtonHandler, type DefinitionForm } from './buttonHandler';
import { addButton, FilterEditor } from './filterEditor';
import { FilterRows } from './filterRows';
import { editor, isDateRangeValid, validateFloat, validateString } from './filterRules';
import { inbox, overridesOf, sortLimitOf, sortNote } from './overrides';

const formId = 'INFO_RPT_DEF_FORM';

type FilterValues = [
  column: string,
  columnName: string,
  criterion: string,
  criterionName: string,
  value: string,
];

/** Starts the form in which a user defines a report, and connects its filter editor to its rows. */
export class DefinitionListener {
  readonly fm: DefinitionForm;
  readonly isDateRangeValid = isDateRangeValid;
  readonly validateString = validateString;
  readonly validateFloat = validateFloat;
  readonly showErrorForReport = showError;
  private readonly editor: FilterEditor;
  private readonly rows: FilterRows;

  constructor({ fm }: { fm: FormManager }) {
    this.fm = fm;
    this.editor = new FilterEditor(fm);
    this.rows = new FilterRows(fm);
  }

  registerHandlers(): void {
    const { fm } = this;
    fm.registerHandler(VFEC.PRE_INITIALIZE, () => this.prepare());
    fm.registerHandler(VFEC.POST_FORM_RENDERER, () => this.showStart());
    fm.registerHandler(VFEC.CHANGE, 'REPORT_SORT_BY_COLS', () => this.limitSorting());
    fm.registerHandler(VFEC.CHANGE, editor.column, () => this.changeColumn());
    fm.registerHandler(VFEC.CHANGE, editor.criterion, () => this.editor.showValueFields());
    fm.registerHandler(VFEC.CLICK, addButton, () => this.saveChanges(fm));
    const onRowButton = (itemId: string, handler: (index: number) => void) =>
      fm.registerHandler(
        VFEC.CLICK,
        itemId,
        inRow((_form, index) => handler(index)),
      );
    onRowButton('REPORT_FILTER_EDIT_BTN', (index) => this.editRow(index));
    onRowButton('REPORT_FILTER_DELETE_BTN', (index) => this.deleteRow(index));
  }

  /** Returns false if the filter is refused. The editor then stays as it is. */
  saveChanges(form: FormManager): boolean {
    const entered = this.editor.read();
    if ('refusal' in entered) {
      this.showErrorForReport(entered.refusal);
      return false;
    }
    const { column, criterion, criterionName, value } = entered;
    const columnName = htmlDecode(this.editor.columnOf(column)?.NAME ?? column);
    if (!this.updateRecord(form, column, columnName, criterion, criterionName, value)) return false;
    this.editor.clear();
    form.focus(editor.column);
    return true;
  }

  /** Adds the filter that stands in the editor, if any, as its button does. Returns false if that is refused. */
  addEnteredFilter(): boolean {
    return this.editor.isDone || this.saveChanges(this.fm);
  }

  /** Without a filter it only rebuilds the list. Returns false if it has refused the filter. */
  updateRecord(_form: FormManager, ...filter: FilterValues | []): boolean {
    if (filter.length !== 0) {
      const [FILTERCOLUMN, FILTERCOLUMN_TO_DISP, FILTERCRITERIA, FILTER_CRIT_TO_DISP, DATA] =
        filter;
      if (FILTERCOLUMN !== this.editor.editedColumn && this.rows.indexOf(FILTERCOLUMN) >= 0) {
        const refusal = 'Filter for this column is already exists!';
        this.showErrorForReport(frameworkText('MSG_FILTER_EXISTS', refusal));
        return false;
      }
      this.rows.put({
        FILTERCOLUMN_TO_DISP,
        FILTERCOLUMN,
        FILTERCRITERIA,
        FILTER_CRIT_TO_DISP,
        DATA,
      });
    }
    this.rows.rebuildList();
    return true;
  }

  /** Asks whether the editor should give up the row that it is changing. */
  confirmationDialog(message: string, form: FormManager): void {
    showDialog(confirmation(message), () => {
      this.editor.returnToAdding();
      form.model.setValue(editor.column, ' ');
      this.editor.followColumn();
      form.model.setValue(editor.text, null);
    });
  }

  /** If a save has brought an id since, that stays. Otherwise the next save would make a second report. */
  reset(): void {
    const { fm } = this;
    const reportId = fm.model.getValue('REPORT_ID');
    this.editor.clear();
    fm.reset();
    fm.model.setValue('REPORT_ID', reportId);
    this.showStart();
  }

  private prepare() {
    const { fm } = this;
    fm.infoRptBtnHandler = new ButtonHandler();
    const deliveries = entriesOf(fm.model.getValue('REPORT_SEND_MAIL'));
    fm.model.updateField('REPORT_SEND_MAIL', [...new Set([inbox, ...deliveries])]);
    return overridesOf(settingsOf(fm), isSystemReport(fm.extraParams));
  }

  private showStart(): void {
    this.rows.drawStored();
    this.rows.rebuildList();
    this.fm.model.setDataChanged(false);
  }

  /** Not every binding's field supports a limit for the number of choices. */
  private limitSorting(): void {
    const { model } = this.fm;
    const limit = sortLimitOf(settingsOf(this.fm));
    const chosen = entriesOf(model.getValue('REPORT_SORT_BY_COLS'));
    if (limit === undefined || chosen.length <= limit) return;
    model.setValue('REPORT_SORT_BY_COLS', chosen.slice(0, limit));
    this.showErrorForReport(sortNote(limit));
  }

  /** While a row is being changed, the column stays the same unless the user gives the row up. */
  private changeColumn(): void {
    const { editedColumn } = this.editor;
    if (editedColumn === undefined) {
      this.editor.followColumn();
      return;
    }
    this.fm.model.setValue(editor.column, editedColumn);
    this.confirmationDialog(textOf('MSG_CONFIRM_LEAVE_FILTER'), this.fm);
  }

  private editRow(index: number): void {
    // The editor may still hold another filter.
    if (!this.addEnteredFilter()) return;
    const filter = this.rows.all()[index];
    if (filter?.FILTERCOLUMN) this.editor.edit(filter);
  }

  private deleteRow(index: number): void {
    if (this.rows.all()[index]?.FILTERCOLUMN === this.editor.editedColumn) this.editor.clear();
    this.rows.remove(index);
    this.updateRecord(this.fm);
  }
}

VFLR.registerListener(formId, DefinitionListener);
publish(`wux.form.listeners.${formId}`, DefinitionListener);
