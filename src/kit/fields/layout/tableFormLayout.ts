import { Component } from '#core/components/component';
import { element } from '../../document/element';

/** Places elements in a table, in their order and with a fixed number in each row. */
export class TableFormLayout extends Component {
  declare totalColumns: number;
  /** Counts the elements that have been placed. */
  declare currentColumn: number;
  declare tableFormObject: HTMLTableElement;

  constructor(config: { totalColumns: number }) {
    super(config);
  }

  override initialize(): void {
    this.currentColumn = 0;
    this.tableFormObject = element('table');
  }

  renderItem(item: Node): void {
    const { tableFormObject: table, currentColumn, totalColumns } = this;
    if (!table.lastChild || currentColumn % totalColumns === 0) table.append(element('tr'));
    table.lastElementChild?.append(element('td', {}, item));
    this.currentColumn++;
  }

  getTableFormDOM(): HTMLTableElement {
    return this.tableFormObject;
  }
}
