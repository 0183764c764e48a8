import { vq } from '#core/root';
import { openContainer } from '#forms/containers/opening';
import type { OpeningConfig } from '#forms/contract/container';
import type { ModelData } from '#forms/model/modelData';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';

interface FormWindow {
  formId: string;
  containerId: string;
  config: OpeningConfig;
  modelData?: ModelData;
}

const loadForms = () =>
  new Promise<void>((resolve) => {
    const moduleIds = downloadProvider.getMergedArray(['FORM_CONTAINER']);
    WUXDOWNLOADMGR.requestScripts(moduleIds, resolve);
  });

/** Opens a form in place of the one that is open. Resolves when it is there, or cannot come. */
export async function openFormWindow(wanted: FormWindow): Promise<void> {
  await loadForms();
  const Manager = vq.form?.FormManager;
  if (!Manager) return;
  WUXFORMCONTAINER?.exit();
  const { containerId, config, ...formConfig } = wanted;
  const form = new Manager(formConfig);
  await new Promise<void>((resolve) => {
    const onFail = () => {
      form.destroy();
      resolve();
    };
    openContainer({ containerId, form, config, onOpen: () => resolve(), onFail });
  });
}
