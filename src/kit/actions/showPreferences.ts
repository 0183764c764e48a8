import { vq } from '../../core/root';
import { downloadProvider } from '../../metadata/moduleLoading/downloadProvider';
import { missingStep } from './missingStep';

declare global {
  interface VqRoot {
    showPreferences: typeof showPreferences;
    form?: { FormManager?: new (config: { formId: string }) => object };
  }
  var WUXFORMCONTAINER:
    | {
        getWindowByFormObj(manager: object, containerId: string): void;
        getActiveFormContainer(): unknown;
        exit(container: unknown): void;
      }
    | undefined;
}

function showPreferences(): void {
  const modules = downloadProvider.getMergedArray(['FORM_CONTAINER', 'WSPACE_PREF_FORMS']);
  WUXDOWNLOADMGR.requestScripts(modules, () => {
    const FormManager = vq.form?.FormManager;
    if (!FormManager || !globalThis.WUXFORMCONTAINER) {
      missingStep('vq.form.FormManager', true);
      return;
    }
    const manager = new FormManager({ formId: 'UPDATE_PREF_FORM' });
    WUXFORMCONTAINER?.getWindowByFormObj(manager, 'UPDATE_PREF_FORM_CONTAINER');
  });
}

vq.showPreferences = showPreferences;
