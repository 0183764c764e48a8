/*
 * Builds the icons for the records of a view from its nodes of the type ICON. One handler serves
 * them all: it takes the record from the pressed row and the node from the icon it is given, then
 * runs the node's action or opens a menu of its children.
 */
import { isSecondTap } from '#core/events/secondTap';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { customMenuHandler } from '#kit/menus/recordActions';
import type { RecordMenuNode } from '#workspace/widgets/widgetRecords';
import { recordEntryOf } from './recordEntries';
import { generateSubMenu, showOnce } from './recordMenus';
import { type MenuRecord, usableNodesOf } from './recordViews';

interface RecordGrid {
  store: { getAt(position: number): MenuRecord | undefined };
}

/** An icon in a column of a grid. */
export interface RecordIcon {
  iconCls: string;
  tip: string;
  menuData: RecordMenuNode;
  handler(
    grid: RecordGrid,
    row: number,
    column: number,
    icon: RecordIcon,
    event?: Partial<MouseEvent>,
  ): void;
}

/** Returns the icons for each record of a view. */
export function getContextAsIconItems(viewId: string): RecordIcon[] | undefined {
  const nodes = usableNodesOf(viewId);
  // Undefined means that the view has no usable nodes. If it has some but none is an ICON, the
  // result is an empty array.
  if (!nodes.length) return undefined;

  const run: RecordIcon['handler'] = ({ store }, row, _column, { menuData }, event) => {
    const record = store.getAt(row);
    // Ignores the second click of a double one, which would run the action again.
    if (!record || isSecondTap(event ?? {})) return;
    // Children take precedence: a node that has some opens them, and its own action isn't run.
    if (isEmpty(menuData.child_nodes)) customMenuHandler(recordEntryOf(menuData, viewId, record));
    else showOnce(generateSubMenu(record, menuData, viewId, 'ICON'));
  };

  return nodes
    .filter(({ context_type }) => context_type === 'ICON')
    .map((menuData) => ({
      iconCls: `${viewId}_${menuData.menu_id}_ACTION`,
      tip: frameworkText(`LBL_${menuData.menu_id}`),
      menuData,
      handler: run,
    }));
}
