import { publish } from '#core/registries/publish';
import { clone } from '#core/values/copy';
import type { ModelData } from '#forms/model/modelData';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';

/** Handles menu entries that lead to a form, which begins with the values of the record. */
function formHandlerExecutor(
  _menu: unknown,
  containerId: string,
  formId: string,
  record: unknown,
): void {
  const modules = downloadProvider.getMergedArray(['FORM_CONTAINER']);
  WUXDOWNLOADMGR.requestScripts(modules, () => {
    // The form writes into its data, and an edit that is given up must not reach the list's row.
    WUXFORMCONTAINER?.getWindowByFormId(formId, containerId, clone(record) as ModelData);
  });
}

const WUXCONTEXTMENU = { formHandlerExecutor };

publish('vq.contextMenu.formHandlerExecutor', formHandlerExecutor);
publish('vq.contextMenu.contextMenuRenderer', WUXCONTEXTMENU);
Object.assign(globalThis, { WUXCONTEXTMENU });
