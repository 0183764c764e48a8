import { create } from '../toolkit/base/component';
import type { Container, Item } from '../toolkit/base/container';
import '../toolkit/panel/panel';

/** The widgets in the columns of a layout, in the format of business code. */
interface LayoutData {
  /** The type name of the container. */
  layoutType: string;
  leftColumnWidth?: number | string;
  rightColumnWidth?: number | string;
  leftColumns?: (Item | null)[];
  rightColumns?: (Item | null)[];
  centerColumns?: (Item | null)[];
}

type Adder = 'addLeft' | 'addRight' | 'addCenter' | 'addItems';
type Columns = Container & Record<Adder, (item: unknown) => void>;

/** Adds a component for each entry. If one fails, that is logged, and the next one follows. */
function constructComponents(
  entries: (Item | null)[] | undefined,
  parent: Columns,
  methodName: Adder,
): Columns {
  for (const entry of entries ?? []) {
    try {
      const component = entry && create(entry, 'panel');
      if (component) parent[methodName](component);
    } catch (error) {
      globalThis.alert(`error adding components: ${error}`);
    }
  }
  return parent;
}

function prepareLayout(data?: LayoutData | null): Columns | undefined {
  if (!data) return undefined;
  const { layoutType, leftColumnWidth, rightColumnWidth } = data;
  const settings = { xtype: layoutType, leftColumnWidth, rightColumnWidth };
  const columns = create(settings, 'panel') as Columns | undefined;
  if (!columns) return undefined;
  if (layoutType.toUpperCase().includes('STACK')) {
    return constructComponents(data.centerColumns, columns, 'addItems');
  }
  constructComponents(data.leftColumns, columns, 'addLeft');
  constructComponents(data.rightColumns, columns, 'addRight');
  return constructComponents(data.centerColumns, columns, 'addCenter');
}

// Business code calls these as global functions.
Object.assign(globalThis, { prepareLayout, constructComponents });
