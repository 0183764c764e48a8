import { Column } from './column';
import { RowSelection } from './rowSelection';
import type { SelectionSettings } from './selection';

/** Shows the selected row by a radio button. */
class RadioColumn extends Column {
  constructor() {
    super({
      id: 'radio',
      width: 30,
      fixed: true,
      hideable: false,
      sortable: false,
      hasMenu: false,
      align: 'center',
      renderer() {
        const button = document.createElement('div');
        button.className = 'vq-row-radio';
        return button;
      },
    });
  }
}

/** Lets the user select one row. A further click leaves it selected, as radio buttons do. */
export class RadioSelection extends RowSelection {
  declare column: Column;

  override construct(settings?: SelectionSettings): void {
    super.construct({ ...settings, singleSelect: true });
    this.column = new RadioColumn();
  }

  protected override toggle(row: number): void {
    if (!this.isSelected(row)) super.toggle(row);
  }
}
