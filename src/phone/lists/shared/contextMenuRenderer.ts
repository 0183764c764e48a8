import { publish } from '#core/registries/publish';
import { openWithRecord } from '#kit/launching/openForm';

/** Handles menu entries that open a form. */
function formHandlerExecutor(
  _menu: unknown,
  containerId: string,
  formId: string,
  record: unknown,
): void {
  openWithRecord(formId, containerId, record);
}

const WUXCONTEXTMENU = { formHandlerExecutor };

publish('vq.contextMenu.formHandlerExecutor', formHandlerExecutor);
publish('vq.contextMenu.contextMenuRenderer', WUXCONTEXTMENU);
Object.assign(globalThis, { WUXCONTEXTMENU });
