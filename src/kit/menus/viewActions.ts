import { bundleMarkup } from '#core/texts/bundleText';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { htmlEncode, markupOf } from '#core/values/texts';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type {
  RecordMenuNode,
  RecordMenuRoot,
  WidgetRecord,
} from '#workspace/widgets/widgetRecords';
import type { ContextMenuEntry } from './contextMenu';
import { isAllowed, leavesOf } from './recordNodes';

interface ContextConfiguration {
  contextMenu?: WidgetRecord['CONTEXT_MENU_LIST'];
  viewMD: ViewMetadata;
  parent: unknown;
}

/** The theme draws the icon for the class. */
function iconOf({ view_id, menu_id, display_key_nm }: RecordMenuNode): string {
  const name = markupOf(display_key_nm);
  const iconClass = htmlEncode(`${view_id}_${menu_id}_ACTION`);
  const tip = 'data-toggle="tooltip" data-placement="auto"';
  return `<a href="#" role="button" class="${iconClass}" data-context-id="${htmlEncode(menu_id)}" title="${name}" ${tip}>${name}</a>`;
}

/** The actions that a view offers for one of its records. */
export class ViewActions {
  readonly contextMenu: RecordMenuRoot[];
  readonly viewMD: ViewMetadata;
  /** The view. Every handler gets it. */
  readonly parent: unknown;
  /** The entries that the current record allows. An empty list allows all. */
  customMenus: string[] = [];

  constructor({ contextMenu, viewMD, parent }: ContextConfiguration) {
    this.contextMenu = contextMenu || [];
    this.viewMD = viewMD;
    this.parent = parent;
  }

  get hasActions(): boolean {
    return this.viewMD.FLD_CONTEXT_ACTION_IND === 'Y';
  }

  /** If a view has no column for its menu, the rows themselves open the menu. */
  get opensOnRows(): boolean {
    return this.viewMD.FLD_CONTEXT_COLUMN !== 'Y';
  }

  getContextMenuList(): ContextMenuEntry[] {
    if (!this.hasActions) return [];
    return (this.contextMenu[0]?.child_nodes || [])
      .filter(({ menu_id, view_id }) => menu_id !== view_id)
      .filter(({ menu_id }) => isAllowed(menu_id, this.customMenus, true))
      .map((node) => this.entryOf(node));
  }

  /** Returns how a column of the list shows the menu, or "APP" for a menu that is an app of its own. */
  getMenuRenderType(): string {
    return this.contextMenu[0]?.context_type ?? '';
  }

  getMenuRenderApp(): string | undefined {
    return this.contextMenu[0]?.context_app_widget_id;
  }

  /** Returns the markup of a cell with one icon for each action. */
  getContextIconList(): string {
    if (!this.hasActions) return '';
    const icons = (this.contextMenu[0]?.child_nodes || [])
      .filter(({ context_type }) => context_type === 'ICON')
      .flatMap(leavesOf)
      .map(iconOf);
    return `<div class="context-icons" data-icns-context="true">${icons.join('')}</div>`;
  }

  /**
   * Returns the markup of a button that opens the menu. The entries depend on the record, so they
   * are added later.
   */
  getContextBtnMenu(iconClass = 'flaticon-bullet_list1'): string {
    const name = htmlEncode(frameworkText('LBL_RECORD_ACTIONS', 'Right Click Action'));
    const button = `<button type="button" class="btn ${iconClass}" data-icn-action="context"`;
    return `<div class="btn-group" data-context-paging="true">${button} aria-haspopup="menu" aria-label="${name}"></button></div>`;
  }

  private entryOf(node: RecordMenuNode): ContextMenuEntry {
    const { menu_id, display_key_nm, context_type, menu_separator, child_nodes } = node;
    const text = bundleMarkup(this.viewMD.FLD_BUNDLE_KEY, `LBL_${display_key_nm}`);
    return {
      MENUID: menu_id,
      LABEL: text || markupOf(display_key_nm),
      TYPE: context_type,
      ...(!isEmpty(child_nodes) && { SUBMENU: child_nodes }),
      ...(menu_separator === 'Y' && { SEPERATE: 'Y' }),
    };
  }
}
