/*
 * Keeps three things in step: the stored rows, the rows drawn on the screen, and the form that
 * shows one row in full. Adding and removing change the stored rows first, then the screen
 * follows. Rows are matched by position, so removals pass through `removeRows`, which informs the
 * detail form as well. Button taps are handled by listeners on the table's element, so rows that
 * are added later need none of their own.
 */
import { publish } from '#core/registries/publish';
import { validateRows } from '#forms/checks/validateItems';
import type { FormField, LaterRows, MultiForm } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFCR } from '#forms/formComponentRegistry';
import { RepeatedRows } from '#forms/rows/repeatedRows';
import { RowForm } from '#forms/rows/rowForm';
import { type TableSettings, tableSettings } from '#forms/rows/tableSettings';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { FormCmpManager } from '../cmpManager';
import type { PlacedContainer } from '../placedItem';
import { DrawnRows } from '../rows/drawnRows';
import { createRow, createTable } from './tableElements';
import './rowTable.css';

/** Draws the rows of a sub-form with a few of its fields. "More" shows all fields of one row. */
export class RowTable extends FormCmpManager implements MultiForm {
  declare multiFormInd: true;
  declare formId: string;
  /** The items that have a column. */
  declare children: ItemConfig[];
  declare multiFormBody: HTMLElement;
  declare private table: ItemConfig;
  declare private settings: TableSettings;
  declare private stored: RepeatedRows;
  declare private drawn: DrawnRows;
  declare details: RowForm;

  override initialize(item: PlacedContainer): void {
    this.multiFormInd = true;
    this.table = item;
    this.settings = tableSettings(item);
    this.children = this.settings.columns;
    this.totalColumns = this.settings.totalColumns;
    // A phone shows each field's own label. A wide screen shows the header instead.
    this.childItems = this.children.map((column) => ({
      ...column,
      hideLabel: 'N',
      labelAlignType: 'TOP',
    }));
    const { multiFormIndex: index, multiformId: multiFormId } = item;
    this.stored = new RepeatedRows({ ...item, index, multiFormId });
    this.drawn = new DrawnRows(this.stored, this);
    this.details = new RowForm(item, this);
    if (item.visibleInd === 'N') this.hide();
    // Drawing comes last because it reads the stored rows and `childItems`. Without `childItems`,
    // `addMissing` would call `createItems` for the items instead.
    this.drawTable();
  }

  get count(): number {
    // Gives 0 until `initialize` has created the drawn rows.
    return this.drawn?.count ?? 0;
  }

  findField(index: number, itemId: string): FormField | undefined {
    // This draws a row whose fields are still waiting, so a mere lookup can change the page.
    return this.drawn.findField(index, itemId);
  }

  get laterRows(): LaterRows {
    return this.drawn;
  }

  addNext(): void {
    this.stored.add();
    this.drawRows();
  }

  removeAt(index: number): void {
    this.removeRows(this.stored.remove(index, index));
    this.drawRows();
    dropSecondTap();
  }

  /**
   * The form calls this when the model has other data. The table then has one row for each record.
   */
  setValue(): void {
    // If 5 rows are drawn and the model now has 3, indexes 4 and 3 go and the other rows get new
    // values. If 3 are drawn and the model has 5, none go, and `drawRows` adds indexes 3 and 4.
    this.stored.followModel();
    this.removeRows(this.drawn.indexesFrom(this.stored.count));
    this.drawn.showValues(this.table.model, this.children);
    this.drawRows();
  }

  /** Restores the rows and values with which the form has started. */
  reset(): void {
    // All rows go first, because `drawRows` only adds missing rows and would leave the old values
    // in those that stayed.
    this.removeRows(this.drawn.indexesFrom(0));
    this.stored.reset();
    this.drawRows();
  }

  validate(): boolean {
    const areRowsValid = validateRows(this, this.children);
    // The rows are checked beforehand, so an invalid row does not keep the detail form from being
    // checked.
    return this.details.validate() && areRowsValid;
  }

  private drawTable(): void {
    const { element, body } = createTable(this.formId, this.settings);
    this.multiFormBody = body;
    this.drawRows();
    this.parentContainer.append(element);
    this.own(() => {
      this.removeRows(this.drawn.indexesFrom(0));
      $(element).remove();
    });

    // These ids must match those that `createTable` and `createRow` give to the buttons. The
    // form's id is part of them, which tells this table's buttons from those of a table with
    // another id.
    const buttonOf = (name: string) =>
      `[data-item-id="${CSS.escape(`${this.formId}_${name}_btn`)}"]`;
    listen(
      this,
      element,
      'click',
      buttonOf('add'),
      everyTap(() => {
        this.addNext();
        // The new row is the last one: after adding to 3 rows, the count is 4 and the conditions
        // apply to index 3.
        this.formManager.applyRowConditions(this.count - 1, this.formId);
      }),
    );
    listen(this, element, 'click', buttonOf('rmv'), (event) => this.removeAt(this.indexAt(event)));
    listen(this, element, 'click', buttonOf('mre'), (event) =>
      this.details.open(this.indexAt(event)),
    );
  }

  /** Returns the index that the row has at the time of the tap. */
  private indexAt({ currentTarget }: JQuery.TriggeredEvent): number {
    // The row is found by its element, because a removal shifts the rows after it. Once row 1 is
    // gone, a tap in the former row 3 gives 2.
    return this.drawn.elements().findIndex((row) => row.contains(currentTarget));
  }

  private drawRows(): void {
    const { drawn, formId, settings } = this;
    // Drawn rows stay as they are, and the function runs once for each missing row. Calling this
    // with nothing missing only refreshes `items`.
    drawn.addMissing(this.multiFormBody, () => createRow(formId, settings));
    this.items = drawn.elements();
  }

  private removeRows(indexes: number[]): void {
    // The detail form must hear of the removal while the indexes still fit the drawn rows, since
    // `remove` renumbers the later ones. An empty list removes and renumbers no drawn row.
    this.details.followRemoval(indexes);
    this.drawn.remove(indexes);
  }
}

publish('vq.lib.multiform', RowTable);
VFCR.registerFormCmp({ COMP_TYPE: 'vq-multiform' }, RowTable);
