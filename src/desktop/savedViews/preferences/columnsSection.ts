import { frameworkText } from '#core/texts/frameworkText';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { down, type Reordering, up } from '../../controls/itemSelector/reordering';
import { reorderList } from '../../controls/itemSelector/reorderList';
import { MultiSelect } from '../../controls/multiSelect/multiSelect';
import { Container } from '../../toolkit/base/container';
import { Button } from '../../toolkit/buttons/button';
import { Row } from '../../toolkit/data/row';
import type { CheckBox } from '../../toolkit/fields/checkBox';
import { CheckGroup } from '../../toolkit/fields/checkGroup';
import { Composite } from '../../toolkit/fields/composite';
import { describeList, listOf } from './describeList';
import { MultiViewConstants } from './multiViewConstants';
import {
  columnBoxes,
  columnOfBox,
  endOfDayColumn,
  orderedColumns,
  type ViewColumn,
} from './viewColumns';

/** Lets the user choose the columns of the view, and their order. */
export class ColumnsSection {
  readonly group: CheckGroup;
  readonly order: MultiSelect;
  readonly hasOrder: boolean;

  constructor(
    private readonly view: ViewMetadata,
    private readonly columns: ViewColumn[],
  ) {
    this.hasOrder = view.FLD_COL_ORDER_IND !== 'N';
    this.group = this.columnsIncluded();
    this.order = new MultiSelect({
      id: MultiViewConstants.COLUMNS_ORDER_COMBO,
      name: MultiViewConstants.COLUMNS_ORDER_COMBO,
      ...listOf(orderedColumns(columns)),
    });
    describeList(this.order, '');
  }

  columnsIncluded(): CheckGroup {
    const { COLUMNS_GROUP: id } = MultiViewConstants;
    return new CheckGroup({
      id,
      fieldLabel: frameworkText('LBL_COLUMNS_INCLUDE', 'Columns'),
      columns: 3,
      items: columnBoxes(this.columns, this.view).map((box) => ({
        ...box,
        inputValue: box.id,
        ...(box.id !== endOfDayColumn && {
          handler: (changed: CheckBox) => this.columnCheckBoxHandler(changed),
        }),
      })),
    });
  }

  createColumnOrder(): Composite {
    const fieldLabel = frameworkText('LBL_COLUMNS_ORDER', 'Order of the columns');
    const mover = (id: string, iconCls: string, tip: string, handler: () => void) =>
      new Button({ id, cls: 'multiselecticon', iconCls, tip, handler });
    const buttons = [
      mover('IMG_UPBUTTON', 'imgMoveUp', frameworkText('LBL_MOVE_UP', 'Move up'), () =>
        this.moveUpHandler(),
      ),
      mover('IMG_DOWNBUTTON', 'imgMoveDown', frameworkText('LBL_MOVE_DOWN', 'Move down'), () =>
        this.moveDownHandler(),
      ),
    ];
    this.order.setFieldLabel(fieldLabel);
    return new Composite({
      fieldLabel,
      cls: 'vq-column-order',
      hidden: !this.hasOrder,
      items: [this.order, new Container({ cls: 'multiselect-icons', items: buttons })],
    });
  }

  moveUpHandler(): void {
    this.move(up);
  }

  moveDownHandler(): void {
    this.move(down);
  }

  /** Adds a column at the end of the order when the user ticks it, and removes it when it is unticked. */
  columnCheckBoxHandler({ id, checked }: CheckBox): void {
    const column = columnOfBox(this.columns, id);
    if (!column || column.isFixed) return;
    const { store } = this.order;
    const listed = store.find('key', column.key);
    if (!checked && listed) store.remove(listed);
    else if (checked && !listed) store.add(new Row({ key: column.key, value: column.label }));
  }

  /** Shows or hides the box for the day of the records. It is always ticked while they are grouped by account. */
  showEndOfDay(isShown: boolean): void {
    const box = this.group.items.find(({ id }) => id === endOfDayColumn);
    box?.setValue(isShown);
    box?.setVisible(isShown);
    box?.setDisabled(isShown);
  }

  /** Returns the keys of the columns that the view shows. */
  getShownColumns(): string[] {
    return this.group.getChecked().map(({ id }) => id);
  }

  /** Says whether the user has ticked a column that isn't always shown. */
  hasChosenColumn(): boolean {
    return this.group
      .getChecked()
      .some(({ id, hidden }) => !hidden && !columnOfBox(this.columns, id)?.isMandatory);
  }

  /** Returns the keys of all columns in their order. All of them are selected in the list then. */
  getColumnOrder(): string[] {
    const { store, view } = this.order;
    if (!this.hasOrder) return [];
    view.select([...store.rows]);
    return store.rows.map((row) => String(row.get('key')));
  }

  private move(order: (selected: number[], count: number) => Reordering): void {
    const { view } = this.order;
    if (!view.getSelectedIndexes().length) return;
    reorderList(this.order, order);
    view.scrollToCurrent();
  }
}
