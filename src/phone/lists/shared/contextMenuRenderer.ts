import { publish } from '#core/registries/publish';
import { missingStep } from '#kit/windows/missingStep';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';

interface FormWindows {
  getWindowByFormId?(formId: string, containerId: string, values: unknown): void;
}

/** Handles menu entries that lead to a form, which begins with the values of the record. */
function formHandlerExecutor(
  _menu: unknown,
  containerId: string,
  formId: string,
  record: unknown,
): void {
  const modules = downloadProvider.getMergedArray(['FORM_CONTAINER']);
  WUXDOWNLOADMGR.requestScripts(modules, () => {
    const windows = globalThis.WUXFORMCONTAINER as FormWindows | undefined;
    if (windows?.getWindowByFormId) windows.getWindowByFormId(formId, containerId, record);
    else missingStep('WUXFORMCONTAINER.getWindowByFormId', true);
  });
}

const WUXCONTEXTMENU = { formHandlerExecutor };

publish('vq.contextMenu.formHandlerExecutor', formHandlerExecutor);
publish('vq.contextMenu.contextMenuRenderer', WUXCONTEXTMENU);
Object.assign(globalThis, { WUXCONTEXTMENU });
