import { vq } from '#core/root';
import type { FormManager } from '#forms/manager/formManager';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { missingStep } from '../windows/missingStep';

export type { FormManager };

declare global {
  interface VqRoot {
    form?: { FormManager?: new (config: { formId: string }) => FormManager };
  }
}

/** Builds a form, when the modules for what it is needed for are there. */
export function withForm(
  formId: string,
  moduleKeys: string[],
  use: (manager: FormManager) => void,
  isAfterTap?: boolean,
): void {
  WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(moduleKeys), () => {
    const FormManager = vq.form?.FormManager;
    if (FormManager) use(new FormManager({ formId }));
    else missingStep('vq.form.FormManager', isAfterTap);
  });
}
