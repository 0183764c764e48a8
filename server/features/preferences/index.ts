import { serverScript } from '../../builders/scripts';
import type { Feature } from '../../core/feature';
import { currentFormats, formatsContainer, formatsForm, saveFormats } from './formats';
import texts from './texts.json';

/** Serves the form "Preferences", in which users choose the formats of dates and amounts. */
export const preferences: Feature = {
  forms: [formatsForm],
  formContainers: [formatsContainer],
  texts,
  modules: serverScript('preferences', 'WSPACE_PREF_FORMS'),
  // A desktop opens the form without requesting its script, so the windows for forms load that.
  dependencies: { ext_FORM_CONTAINER_FRAMEWORK: ['WSPACE_PREF_FORMS'] },
  actions: {
    'LOAD_FORMATS / USER_PREF_CODE': currentFormats,
    'SAVE_FORMATS / USER_PREF_CODE': saveFormats,
  },
};
