import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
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

/** Builds a form once the modules of these keys have loaded. */
export function withForm(
  formId: string,
  moduleKeys: string[],
  use: (manager: FormManager) => void,
  isAfterTap?: boolean,
): void {
  WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(moduleKeys), () => {
    const Manager = vq.form?.FormManager;
    if (checkFormsAreDrawn(isAfterTap) && Manager) use(new Manager({ formId }));
  });
}
