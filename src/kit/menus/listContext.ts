import { vq } from '../../core/root';
import { VRB } from '../../core/texts/resourceBundle';
import { isEmpty } from '../../core/values/tests';
import { htmlEncode } from '../../core/values/texts';
import type { ViewMetadata, WidgetRecord } from '../../workspace/widgets/widgetMetadata';
import type { ContextMenuEntry, ContextMenuNode } from './contextMenu';

declare global {
  interface VqLib {
    listContext: typeof ListContext;
  }
}

interface MenuNode extends ContextMenuNode {
  /** A node with its own id here stands for the view itself. */
  view_id?: string;
  context_type?: string;
  menu_separator?: string;
}

interface ContextConfiguration {
  contextMenu?: WidgetRecord['CONTEXT_MENU_LIST'];
  viewMD: ViewMetadata;
  parent: unknown;
}

/** What a view offers to do with one of its records. */
export class ListContext {
  readonly contextMenu: { context_type?: string; child_nodes?: MenuNode[] }[];
  readonly viewMD: ViewMetadata;
  /** The view, which every handler gets. */
  readonly parent: unknown;
  /** The entries that the record in question allows. An empty list allows all. */
  customMenus: string[] = [];

  constructor({ contextMenu, viewMD, parent }: ContextConfiguration) {
    this.contextMenu = contextMenu || [];
    this.viewMD = viewMD;
    this.parent = parent;
  }

  getContextMenuList(): ContextMenuEntry[] {
    if (this.viewMD.FLD_CONTEXT_ACTION_IND !== 'Y') return [];
    return (this.contextMenu[0]?.child_nodes ?? [])
      .filter(({ menu_id, view_id }) => menu_id !== view_id)
      .filter(({ menu_id }) => isEmpty(this.customMenus) || this.customMenus.includes(menu_id))
      .map((node) => this.entryOf(node));
  }

  /** How a column of the list shows the menu, or "APP" for a menu that is an app of its own. */
  getMenuRenderType(): string {
    return this.contextMenu[0]?.context_type ?? '';
  }

  private entryOf(node: MenuNode): ContextMenuEntry {
    const { menu_id, display_key_nm, context_type, menu_separator, child_nodes } = node;
    const text = VRB.getBundleValue(this.viewMD.FLD_BUNDLE_KEY, `LBL_${display_key_nm}`);
    return {
      MENUID: menu_id,
      LABEL: text || htmlEncode(display_key_nm),
      TYPE: context_type,
      ...(!isEmpty(child_nodes) && { SUBMENU: child_nodes }),
      ...(menu_separator === 'Y' && { SEPERATE: 'Y' }),
    };
  }
}

vq.lib.listContext = ListContext;
