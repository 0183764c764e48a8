import { vq } from '#core/root';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { missingStep } from '../windows/missingStep';

/** Describes a form with its fields and values. */
export interface FormManager {
  formTitle?: string;
  getFormView(): HTMLElement | JQuery;
}

declare global {
  interface VqRoot {
    form?: { FormManager?: new (config: { formId: string }) => FormManager };
  }
  var WUXFORMCONTAINER:
    | {
        /** Sets the title of the container that opens next. */
        setCustomTitle(title?: string): void;
        getWindowByFormObj(manager: object, containerId: string, configuration?: object): void;
        getActiveFormContainer(): unknown;
        exit(container: unknown): void;
      }
    | undefined;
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
