/*
 * Builds the button and the popup form with which a user filters a list by one column. The current
 * choice lives in filterOptions, which chooseColumn and chooseConstraint keep in step with what
 * the form shows; read joins it with the typed values into a filter. Applying and clearing both
 * pass through replaceRows, then read the form again, close the popup and call the callback that
 * the creator gave. The elements stand outside the table, so the list is told to remove them.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { readAmount } from '#forms/values/numbers/plainAmount';
import { element } from '#kit/document/element';
import { everyTap, onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { replaceRows } from '#kit/leaving/replaceRows';
import type { ColumnRecord } from '#kit/lists/columnRecords';
import { comparisonOf } from '#kit/lists/filters/constraints';
import type { FilterSlot } from '#kit/lists/filters/filterSlots';
import { type FilteredType, filteredType, singleFilter } from '#kit/lists/filters/singleFilter';
import { closePopup, openPopup } from '../../page/popup/popup';
import type { ListTable } from '../view/listTable';
import {
  type FilterChoice,
  filterChoices,
  rangeEndPlaceholder,
  textConstraint,
} from './filterChoices';
import './columnFilter.css';

/** The filter that the user is choosing. */
interface FilterOptions {
  column: string;
  xType: FilteredType;
  /** The constraint that the server gets. */
  searchType: string;
}

const typeOf = ({ DATA_TYPE }: ColumnRecord) => filteredType(DATA_TYPE);

/** Returns the columns that the metadata allows to filter by. */
function filteredColumns({ listViewMD, utility }: ListTable): ColumnRecord[] {
  const enabled = (listViewMD.FLD_COLUMN_LIST || [])
    .filter(({ FLD_FILTER_ENABLE_IND }) => FLD_FILTER_ENABLE_IND === 'Y')
    .map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID);
  // The result follows the order of columnArray, not that of the metadata. A column drops out,
  // even with the indicator Y, if filteredType gives nothing for its data type.
  return utility.columnArray.filter((column) => enabled.includes(column.COL_ID) && typeOf(column));
}

/** Lets the user filter a list by one column. The server then sends only the records that match. */
export class ColumnFilter {
  /**
   * These values last until the constructor chooses the first column. Later choices change the
   * same object in place.
   */
  readonly filterOptions: FilterOptions = { column: '', xType: 'string', searchType: '' };
  /**
   * The same two inputs serve all types: the first takes a single value or the start of a range,
   * the second the end of a range.
   */
  private readonly inputs = [
    element('input', { type: 'text' }),
    element('input', { type: 'text' }),
  ];
  private readonly fault = element('p', { class: 'filter-fault', role: 'alert' });
  private readonly columnButton: HTMLButtonElement;
  private readonly columnMenu: HTMLElement;
  /**
   * Texts have no block of conditions, so a lookup by type can give undefined.
   */
  private readonly blocks: Partial<Record<FilteredType, HTMLElement>>;
  private readonly panel: HTMLFormElement;
  /** Opens the panel. */
  private readonly control = element('button', {
    type: 'button',
    class: 'vq-icon-button flaticon-filter',
    'aria-label': frameworkText('LBL_FILTER_BY', 'Filter'),
    'aria-pressed': 'false',
    'data-item-id': 'columnFilter',
  });

  private constructor(
    private readonly list: ListTable,
    private readonly columns: ColumnRecord[],
    private readonly apply: () => void,
  ) {
    const buttonClass = 'filter-column flaticon-expand_down';
    this.columnButton = element('button', { type: 'button', class: buttonClass });
    this.columnMenu = element('div', { id: `ColumMenupopupDiv_${list.widgetID}`, hidden: true });
    this.blocks = { float: this.floatColFilterRender(), date: this.dateColFilterRender() };
    // The order counts: the panel takes in the button, the menu and the blocks made above, and
    // chooseColumn then writes to them. The cast holds because the static method creates a filter
    // just when there is at least one column.
    this.panel = this.createPanel();
    this.chooseColumn(columns[0] as ColumnRecord);
    this.attach();
  }

  /** Returns undefined where no column can be filtered. */
  static for(list: ListTable, apply: () => void): ColumnFilter | undefined {
    const columns = filteredColumns(list);
    return columns.length > 0 ? new ColumnFilter(list, columns, apply) : undefined;
  }

  /** Returns the filter's fields. Marks a text that can't be read, and then returns undefined. */
  read(): FilterSlot | undefined {
    const { xType } = this.filterOptions;
    // Hidden inputs are left out, so the length of the array follows the condition: none for one
    // that needs no value, two for a range. A text left in the second input does no harm after a
    // switch from "between" to "on".
    const typed = this.inputs.filter(({ hidden }) => !hidden).map(({ value }) => value);
    const values = xType === 'float' ? typed.map((value) => readAmount(value)) : typed;
    const filter = singleFilter({ ...this.filterOptions, values });
    const isDate = xType === 'date';
    const faultKey = isDate ? 'ERR_INVALID_DATE' : 'ERR_INVALID_AMOUNT';
    // A readable filter empties the message and resets the marks that an earlier attempt has left.
    this.fault.textContent = filter ? '' : frameworkText(faultKey);
    for (const input of this.inputs) input.ariaInvalid = String(!filter);
    return filter;
  }

  /** Shows the user whether records are missing from the list because of the filter. */
  mark(isInForce: boolean): void {
    this.control.ariaPressed = String(isInForce);
  }

  floatColFilterRender(): HTMLElement {
    return this.createChoices('float');
  }

  dateColFilterRender(): HTMLElement {
    return this.createChoices('date');
  }

  private createChoices(type: 'float' | 'date'): HTMLElement {
    const className = `${type}FilterCon`;
    const id = `${className}_${this.list.widgetID}`;
    const choices = filterChoices[type].map((choice) => {
      const { value, label } = choice;
      // The name holds the type, so amounts and dates form two radio groups in the one form, and
      // checking a choice in one leaves the other as it is.
      const input = element('input', { type: 'radio', name: `${id}_choice`, value });
      input.addEventListener('change', () => this.chooseConstraint(choice));
      return element('label', {}, input, label);
    });
    return element('div', { id, class: className }, ...choices);
  }

  private createPanel(): HTMLFormElement {
    const { columns, columnButton, columnMenu, blocks, inputs, fault } = this;
    const entries = columns.map((column) => {
      const entry = element('button', { type: 'button' }, column.LIST_DATA);
      entry.addEventListener(
        'click',
        everyTap(() => this.chooseColumn(column)),
      );
      return entry;
    });
    columnMenu.append(...entries);
    columnButton.addEventListener(
      'click',
      onFirstTap(() => {
        // With a single column there is nothing to choose, and the button just shows its title.
        if (columns.length > 1) columnMenu.hidden = !columnMenu.hidden;
      }),
    );
    const apply = element(
      'button',
      { type: 'submit', class: 'btn btn-primary', 'data-item-id': 'columnFilterApply' },
      frameworkText('LBL_APPLY', 'Apply'),
    );
    const clear = element(
      'button',
      { type: 'button', class: 'btn btn-default', 'data-item-id': 'columnFilterClear' },
      frameworkText('LBL_CLEAR_FILTER', 'Clear'),
    );
    const values = element('div', { class: 'filteInputDiv' }, ...inputs);
    const panel = element(
      'form',
      { class: 'column-filter', novalidate: true, 'data-role': 'popup' },
      ...[columnButton, columnMenu, ...Object.values(blocks), values, fault, apply, clear],
    );
    // Runs when replaceRows calls it, so it reads the inputs as they are then and not as they were
    // at the tap.
    const applyChoice = () => {
      if (!this.read()) return;
      closePopup(panel);
      this.apply();
    };
    panel.addEventListener('submit', (event) => {
      // Without this the browser would submit the form itself and leave the page.
      event.preventDefault();
      // A text that can't be read ends the attempt here: the popup stays open with the message,
      // and the rows stay.
      if (this.read()) replaceRows(event, this.list.listTable, applyChoice);
    });
    clear.addEventListener(
      'click',
      onFirstTap((event) => {
        // Choosing the current column anew empties both inputs and goes back to its first
        // condition. That empty form is then applied like any other, which needs read to accept
        // empty values.
        const column = columns.find(({ COL_ID }) => COL_ID === this.filterOptions.column);
        replaceRows(event, this.list.listTable, () => {
          this.chooseColumn(column as ColumnRecord);
          applyChoice();
        });
      }),
    );
    return panel;
  }

  private chooseColumn(column: ColumnRecord): void {
    const { columnButton, columnMenu, blocks, inputs, filterOptions } = this;
    const xType = typeOf(column) ?? 'string';
    // The constraint for texts is the starting point. Types with conditions of their own replace
    // it at the end of this method.
    Object.assign(filterOptions, { column: column.COL_ID, xType, searchType: textConstraint });
    columnButton.textContent = column.LIST_DATA;
    columnMenu.hidden = true;
    for (const [type, block] of Object.entries(blocks)) block.hidden = type !== xType;
    for (const input of inputs) {
      input.value = '';
      input.inputMode = xType === 'float' ? 'decimal' : '';
    }
    const [first, second] = inputs as [HTMLInputElement, HTMLInputElement];
    first.id = column.COL_ID;
    first.hidden = false;
    first.placeholder = column.LIST_DATA;
    second.hidden = true;
    // For amounts this is "equal" and for dates "before". Texts have no choices, so "contains"
    // stays in force and the placeholder remains the plain title.
    const [choice] = filterChoices[xType];
    if (choice) this.chooseConstraint(choice);
  }

  private chooseConstraint({ value, constraint, placeholder }: FilterChoice): void {
    const { filterOptions, blocks, inputs, list } = this;
    const { column, xType } = filterOptions;
    filterOptions.searchType = constraint;
    const radio = blocks[xType]?.querySelector<HTMLInputElement>(`[value="${value}"]`);
    // Setting this from code fires no change event, so the listener of the radio button doesn't
    // call this method again.
    if (radio) radio.checked = true;
    const title = list.getActualListData(column) ?? '';
    const [first, second] = inputs as [HTMLInputElement, HTMLInputElement];
    first.placeholder = placeholder(title);
    // A constraint that compares with nothing hides both inputs, a range shows both, and the
    // others show the first. Typed texts stay, since a change of condition doesn't empty the
    // inputs.
    first.hidden = comparisonOf(constraint) === 'nothing';
    second.placeholder = rangeEndPlaceholder(title);
    second.hidden = comparisonOf(constraint) !== 'range';
  }

  /** Puts the control beside the widget's title, or above the table if the widget has no header. */
  private attach(): void {
    const { list, panel, control } = this;
    control.addEventListener(
      'click',
      onFirstTap(() => openPopup(panel)),
    );
    const frame = list.listTable.closest('.app-Container');
    const header = `[id="${CSS.escape(`${list.widgetID}_HEADER`)}"]`;
    const title = frame?.querySelector(`${header} .tConfigTitle`);
    // Outside a container, or without a title in it, there is no place in a header, and the two go
    // before the parent of the table.
    if (title) title.after(control, panel);
    else list.listTable.parentElement?.before(control, panel);
    // Removing them through jQuery also drops the data and handlers that jQuery keeps for them.
    list.own(() => $([control, panel]).remove());
  }
}
