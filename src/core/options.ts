import { vq } from './root';

declare global {
  interface VqEnv {
    options: typeof options;
  }
}

/** Switches that the marketplace's screens set while the app runs. Read them at the moment of use. */
export const options = {
  ajax: { enableGlobalValidationHandler: true },
  loadMask: { showWidgetLoadMask: true },
  form: {
    errorLblPosition: 'bottom' as 'bottom' | 'inline',
    showValidationSuccessIcon: false,
    validateonkeypress: false,
    validateWizardStepChange: false,
  },
  widget: {
    enableDnD: false as boolean | string,
    /** Decides what becomes of the steps of a pager that lead nowhere. */
    pageNavigatorButtonMode: 'enableDisable' as 'enableDisable' | 'showHide',
  },
  workspace: { forceReloadWorkspace: false },
};

vq.env.options = options;
