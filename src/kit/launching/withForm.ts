import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { isString } from '#core/values/kinds';
import type { FormContainerManager } from '#forms/containers/containerManager';
import type { FormConfig } from '#forms/manager/formConfig';
import type { FormManager } from '#forms/manager/formManager';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { missingStep } from '../windows/missingStep';

declare global {
  interface VqRoot {
    form?: { FormManager?: typeof FormManager };
  }
}

/** The form framework loads in every binding. One that draws no forms reports the missing step. */
export function checkFormsAreDrawn(isAfterTap?: boolean): boolean {
  const areDrawn = VLCR.findCmp({ COMP_TYPE: 'FORM_WRAPPER' }) !== undefined;
  if (!areDrawn) missingStep('vq.form.FormManager', isAfterTap);
  return areDrawn;
}

/** Builds a form, from its id or its settings, once the modules of these keys have loaded. */
export function withForm(
  form: string | FormConfig,
  moduleKeys: string[],
  use: (manager: FormManager) => void,
  isAfterTap?: boolean,
): void {
  WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(moduleKeys), () => {
    const Manager = vq.form?.FormManager;
    if (checkFormsAreDrawn(isAfterTap) && Manager)
      use(new Manager(isString(form) ? { formId: form } : form));
  });
}

/** Hands over the manager of the frames in which forms stand, once it has loaded. The user has asked for one. */
export function withFormContainers(use: (containers: FormContainerManager) => void): void {
  WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER']), () => {
    const containers = globalThis.WUXFORMCONTAINER;
    if (checkFormsAreDrawn(true) && containers) use(containers);
  });
}
