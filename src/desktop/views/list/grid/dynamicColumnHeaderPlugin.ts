import { publish } from '#core/registries/publish';
import { readListAnswer } from '#core/store/listAnswer';
import { htmlDecode } from '#core/values/texts';
import type { Component, Plugin } from '../../../toolkit/base/component';
import type { Store } from '../../../toolkit/data/store';
import { GridPanel } from '../../../toolkit/grid/gridPanel';

/** Gives columns the headers that the server sends with the records. */
export class DynamicColumnHeaderPlugin implements Plugin {
  declare private grid: GridPanel;

  init(component: Component): void {
    if (!(component instanceof GridPanel)) return;
    this.grid = component;
    component.listen(component.store, 'load', (store: Store) => this.afterLoad(store));
  }

  /** Sets the headers of the answer. A column that it doesn't name keeps its present header. */
  afterLoad({ reader }: Store): void {
    const { MODIFIED_COLUMN_NAMES } = readListAnswer(reader.lastAnswer).additionalData;
    const names = new Map(Object.entries((MODIFIED_COLUMN_NAMES ?? {}) as Record<string, unknown>));
    const model = this.grid.cm;
    for (const [index, { id }] of model.columns.entries()) {
      const given = names.get(id);
      if (given === undefined || given === null) continue;
      const name = htmlDecode(given);
      model.setHeader(index, name);
      model.setTip(index, name);
    }
  }
}

publish('vq.listview.DynamicColumnHeaderPlugin', DynamicColumnHeaderPlugin);
