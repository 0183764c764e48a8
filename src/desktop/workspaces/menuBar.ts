import { VWMC } from '#core/registries/menuHandlers';
import type { MenuToolGroups } from '../menus/menuTools';
import '../toolkit/layouts/flowLayouts';
import { Panel } from '../toolkit/panel/panel';
import { getDefaultMenuPanelHeight } from '../widgets/building/partHeights';

const sides = [
  { name: 'left', pack: 'start' },
  { name: 'center', pack: 'end' },
  { name: 'right', pack: 'end' },
];

const isEmpty = (tools: MenuToolGroups): boolean => tools.every(({ length }) => length === 0);

/** Shows the menu of a workspace above its layouts. Without entries it takes no room. */
export function buildMenuBar(tools: MenuToolGroups): Panel {
  const itemId = VWMC.MENU_PANEL;
  const cls = 'vq-menu-bar';
  if (isEmpty(tools)) return new Panel({ itemId, cls, height: 0 });
  const items = sides.map(({ name, pack }, position) => ({
    cls: `clsActionLayer menu-${name}-wrap`,
    columnWidth: 1 / sides.length,
    layout: 'row',
    layoutConfig: { pack, align: 'start' },
    items: tools[position],
  }));
  return new Panel({ itemId, cls, height: getDefaultMenuPanelHeight(), layout: 'column', items });
}
