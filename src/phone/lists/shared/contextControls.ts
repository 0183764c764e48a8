import { VMHR } from '#core/registries/contextMenuHandlers';
import type { StoreRecord } from '#core/store/storeRecord';
import { openRecordMenu } from '#kit/document/menus/recordMenu';
import { allowedMenuFor, menuFor } from '#kit/menus/menuFor';
import type { ViewActions } from '#kit/menus/viewActions';
import type { WidgetView } from '../../views/widgetView';

interface RowMenus {
  context: ViewActions;
  /** Returns the record of the row around the element. */
  recordAt(element: Element): StoreRecord | undefined;
}

/** Columns may have the icons for actions in cells of their own. */
const icons = '[data-icns-context] [data-context-id], [data-item-id="CONTEXT"] [data-item-action]';

/** Binds the icons and buttons in cells that offer the actions for a record. */
export function bindContextControls(list: Pick<WidgetView, 'listen'>, menus: RowMenus): void {
  const { context } = menus;
  list.listen('click', icons, (event) => {
    event.preventDefault();
    event.stopPropagation();
    const icon: HTMLElement = event.currentTarget;
    const { action } = menuFor(context, menus.recordAt(icon));
    VMHR.executeHandler((icon.dataset.contextId ?? '').trim(), action);
  });
  list.listen('click', '[data-context-paging] [data-icn-action="context"]', (event) => {
    event.preventDefault();
    event.stopPropagation();
    const button: HTMLElement = event.currentTarget;
    const record = menus.recordAt(button);
    const { left, bottom } = button.getBoundingClientRect();
    const position = { clientX: left, clientY: bottom };
    openRecordMenu(button, position, allowedMenuFor(context, record));
  });
}
