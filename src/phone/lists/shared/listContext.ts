import { VMHR } from '#core/registries/contextMenuHandlers';
import { vq } from '#core/root';
import type { StoreRecord } from '#core/store/storeRecord';
import { isEmpty } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { runEntries } from '#kit/document/menus/recordMenu';
import { menuFor } from '#kit/menus/menuFor';
import { ViewActions } from '#kit/menus/viewActions';

declare global {
  interface VqLib {
    listContext: typeof ListContext;
  }
}

/** A view of a server's script offers the actions for its records with this, as the lists do. */
export class ListContext extends ViewActions {
  /** Runs the handler of an entry for a record. */
  triggerEvent(record: StoreRecord | undefined, menuId: string): void {
    VMHR.executeHandler(menuId, isEmpty(record) ? {} : menuFor(this, record).action);
  }

  /** Lets the entries in an element run for a record. The markup comes from `vq.util.getContextMenuHtml`. */
  contextAppClick(container: HTMLElement | JQuery, record?: StoreRecord): void {
    runEntries($(container as HTMLElement), menuFor(this, record).action);
  }
}

vq.lib.listContext = ListContext;
