import { publish } from '#core/registries/publish';
import { clone } from '#core/values/copy';
import type { ModelData } from '#forms/model/modelData';
import { canDrawForms } from '#kit/launching/withForm';
import { missingStep } from '#kit/windows/missingStep';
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
    const containers = canDrawForms() && globalThis.WUXFORMCONTAINER;
    // The form writes into its data, and an edit that is given up must not reach the list's row.
    if (containers) containers.getWindowByFormId(formId, containerId, clone(record) as ModelData);
    else missingStep('WUXFORMCONTAINER.getWindowByFormId', true);
  });
}

const WUXCONTEXTMENU = { formHandlerExecutor };

publish('vq.contextMenu.formHandlerExecutor', formHandlerExecutor);
publish('vq.contextMenu.contextMenuRenderer', WUXCONTEXTMENU);
Object.assign(globalThis, { WUXCONTEXTMENU });
