import { vq } from '#core/root';
import { isString } from '#core/values/kinds';
import { ownGlobal } from '#core/values/ownGlobal';
import type { FormContainerManager } from '#forms/containers/containerManager';
import type { FormConfig } from '#forms/manager/formConfig';
import type { FormManager } from '#forms/manager/formManager';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';

declare global {
  interface VqRoot {
    form?: { FormManager?: typeof FormManager };
  }
}

/** Builds a form from its id or its settings, once the modules of these keys have loaded. */
export function withForm(
  form: string | FormConfig,
  moduleKeys: string[],
  use: (manager: FormManager) => void,
): void {
  WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(moduleKeys), () => {
    const Manager = vq.form?.FormManager;
    if (Manager) use(new Manager(isString(form) ? { formId: form } : form));
  });
}

/** Builds a form for a form container. Without the code for that, the form ends at once. */
export function withContainedForm(
  form: string | FormConfig,
  moduleKeys: string[],
  use: (manager: FormManager, containers: FormContainerManager) => void,
): void {
  withForm(form, moduleKeys, (manager) => {
    const containers = ownGlobal('WUXFORMCONTAINER');
    if (containers) use(manager, containers);
    else manager.destroy();
  });
}

/** Hands over the manager of the form containers, once it has loaded. */
export function withFormContainers(use: (containers: FormContainerManager) => void): void {
  WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER']), () => {
    const containers = ownGlobal('WUXFORMCONTAINER');
    if (containers) use(containers);
  });
}
