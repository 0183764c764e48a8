import { vq } from './root';

declare global {
  interface VqEnv {
    options: typeof options;
  }
}

/** Options that the marketplace's screens set while the app runs. Read them at each use. */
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
    /** Whether the unusable steps of a pager are disabled or hidden. */
    pageNavigatorButtonMode: 'enableDisable' as 'enableDisable' | 'showHide',
  },
  workspace: { forceReloadWorkspace: false },
};

vq.env.options = options;
