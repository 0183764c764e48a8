import { vq } from '#core/root';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import type { DialogWindow, DialogWindowConfig } from '#workspace/contract/dialog';

interface FormSettings {
  formId: string;
  title: string;
  modelData?: ModelData;
  window?: DialogWindowConfig;
}

/** Holds the window of each form that stands in one. */
const windows = new WeakMap<FormManager, DialogWindow>();

const loadForms = () =>
  new Promise<void>((resolve) => {
    const moduleIds = downloadProvider.getMergedArray(['FORM_CONTAINER']);
    WUXDOWNLOADMGR.requestScripts(moduleIds, resolve);
  });

/** Opens a form that brings its own buttons in a window. Resolves when the window is there. */
export async function openForm(settings: FormSettings): Promise<FormManager | undefined> {
  await loadForms();
  const Manager = vq.form?.FormManager;
  if (!Manager) return undefined;
  const { formId, title, modelData, window: config } = settings;
  const additionalConfig: { currentForm?: DialogWindow } = {};
  const form = new Manager({ formId, modelData, additionalConfig });
  const window = new vq.Window({
    title,
    items: form.getFormView(),
    hideDefaultButton: true,
    ...config,
  });
  additionalConfig.currentForm = window;
  windows.set(form, window);
  await new Promise<void>((resolve) => window.show(resolve));
  return form;
}

/** Closes the window in which the form stands, and no other. */
export function closeForm(form: FormManager): void {
  windows.get(form)?.close();
  form.destroy();
}
