import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import type { Emitter } from '../../toolkit/base/emitter';
import type { Content } from '../../toolkit/base/setContent';
import { Column, type ColumnEntry, drawWith, type Renderer } from '../../toolkit/grid/column';
import { ColumnModel } from '../../toolkit/grid/columnModel';

declare global {
  /** Some server scripts use this name for the lists. */
  var VQ: { listview: object };
}

/** The model of the columns in lists. It shows a text in empty cells. */
export class ListColumnModel extends ColumnModel {
  override setConfig(config: ColumnEntry[], initial?: boolean): void {
    super.setConfig(
      config.map((entry) => this.withoutBlanks(entry)),
      initial,
    );
  }

  checkAndConvertNullVal(value: unknown): Content {
    return isEmpty(value) ? vq.NULL_VAL_REPLACE : (value as Content);
  }

  /** Adds a renderer that fills empty cells. Typed columns replace it with their own. */
  private withoutBlanks(entry: ColumnEntry): ColumnEntry {
    const { renderer: own } = entry as Column;
    const convert = (value: unknown) => this.checkAndConvertNullVal(value);
    function renderer(this: unknown, ...given: Parameters<Renderer>): Content {
      return convert(drawWith(own, this, ...given));
    }
    renderer.returnsText = true;
    return entry instanceof Column ? Object.assign(entry, { renderer }) : { ...entry, renderer };
  }
}

/** The model for the only column of a narrow grid. */
export class ResponsiveColumnModel extends ListColumnModel {}

/** The model for a narrow column with icons, which replace the double click and the right mouse button. */
export class LockingColumnModel extends ListColumnModel {
  doubleClickAction(grid: Emitter, row: number, column: number, event: Event): void {
    grid.fireEvent('celldblclick', grid, row, column, event);
    grid.fireEvent('rowdblclick', grid, row, event);
  }

  contextAction(grid: Emitter, row: number, column: number, _item: unknown, event: Event): void {
    grid.fireEvent('cellcontextmenu', grid, row, column, event);
  }
}

publish('vq.ux.LockingColumnModel', ColumnModel);
publish('vq.listview.columnModel', ListColumnModel);
publish('vq.listview.ResponsiveColumnModel', ResponsiveColumnModel);
publish('vq.listview.lockingColumnModel', LockingColumnModel);
globalThis.VQ = { listview: vq.listview };
