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

/** The form framework loads in every binding, but not every binding draws forms. */
export const canDrawForms = (): boolean =>
  VLCR.findCmp({ COMP_TYPE: 'FORM_WRAPPER' }) !== undefined;

/** Returns nothing, and reports the missing step, when the loaded modules cannot build a form. */
export function createForm(formId: string, isAfterTap?: boolean): FormManager | undefined {
  if (vq.form?.FormManager && canDrawForms()) return new vq.form.FormManager({ formId });
  missingStep('vq.form.FormManager', isAfterTap);
}

/** Builds a form once the modules of these keys have loaded. */
export function withForm(
  formId: string,
  moduleKeys: string[],
  use: (manager: FormManager) => void,
  isAfterTap?: boolean,
): void {
  WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(moduleKeys), () => {
    const manager = createForm(formId, isAfterTap);
    if (manager) use(manager);
  });
}
