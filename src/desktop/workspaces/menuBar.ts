import { VWMC } from '#core/registries/menuHandlers';
import { vq } from '#core/root';
import { SearchBar } from '../controls/searchBar/searchBar';
import type { MenuToolGroups } from '../menus/menuTools';
import '../toolkit/layouts/flowLayouts';
import type { Item } from '../toolkit/base/container';
import { Panel } from '../toolkit/panel/panel';
import { getDefaultMenuPanelHeight } from '../widgets/building/partHeights';

const sides = [
  { name: 'left', pack: 'start' },
  { name: 'center', pack: 'end' },
  { name: 'right', pack: 'end' },
] as const;

type WidthName = `${Uppercase<(typeof sides)[number]['name']>}_COLUMN_WIDTH`;

declare global {
  interface VqComponentProperties {
    /** The share of the menu bar that each of its columns gets. */
    MENU?: Partial<Record<WidthName, number>>;
  }
}

vq.componentproperties ??= {} as VqComponentProperties;
vq.componentproperties.MENU ??= {};

function shareOf(name: (typeof sides)[number]['name']): number {
  const share = vq.componentproperties.MENU?.[`${name.toUpperCase()}_COLUMN_WIDTH` as WidthName];
  return Number(share) || 1 / sides.length;
}

const isEmpty = (tools: MenuToolGroups): boolean => tools.every(({ length }) => length === 0);

/** Returns the field in which the user searches for forms and widgets. Without any of these, there is none. */
function searchField(): Item[] {
  const search = new SearchBar();
  return search.tarvoSearchStore.length > 0 ? [search.getSearchComp()] : [];
}

/** Makes the bar with the menu of a workspace, which stands above its layouts. Without entries it has no height. */
export function buildMenuBar(tools: MenuToolGroups): Panel {
  const itemId = VWMC.MENU_PANEL;
  const cls = 'vq-menu-bar';
  if (isEmpty(tools)) return new Panel({ itemId, cls, height: 0 });
  const [start, centre, end] = tools;
  const groups = [start, centre, [...end, ...searchField()]];
  const height = getDefaultMenuPanelHeight();
  const items = sides.map(({ name, pack }, position) => ({
    cls: `clsActionLayer menu-${name}-wrap`,
    columnWidth: shareOf(name),
    height,
    layout: 'row',
    layoutConfig: { pack, align: 'center' },
    items: groups[position],
  }));
  return new Panel({ itemId, cls, height, layout: 'column', items });
}
