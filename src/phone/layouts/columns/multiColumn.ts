import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { sidesByCount } from '#kit/layouts/columns';
import { percentageToCell } from '#kit/layouts/gridCells';
import type {
  ChildColumns,
  ChildColumnsConfig,
  ColumnChildren,
} from '#workspace/contract/containers';
import { element } from './element';
import { SideColumns } from './sideColumns';

declare global {
  interface VqLib {
    multicol: typeof MultiColumn;
  }
}

/** Shows the children of a container widget side by side. */
export class MultiColumn implements ChildColumns {
  constructor(private readonly config: ChildColumnsConfig) {}

  renderMultiApps({ CHILDAPPS, PARENTDATAWIDGETID, PARENTID }: ColumnChildren): void {
    const { proportion, parentContainer } = this.config;
    const sides = sidesByCount(proportion.length);
    const columns = new SideColumns(sides, percentageToCell(proportion) ?? [], PARENTID);
    parentContainer.append(...columns.columns);
    for (const child of CHILDAPPS) {
      const elem = element('div', { 'data-widgetId': PARENTDATAWIDGETID + child.WIDGET_ID });
      columns.add(elem, child);
      if (vq.lib.app) new vq.lib.app({ elem, parentAppId: PARENTID, PORTLET_REQ: true, ...child });
    }
  }
}

VLCR.registerCmp({ COMP_TYPE: 'MULTI-COLUMN' }, MultiColumn);
vq.lib.multicol = MultiColumn;
