import { action, formContainer } from '../../builders/forms';
import { frameworkForm } from './frameworkForm';

/** "More" in a table of rows opens this window, and the app gives it the form of that row. */
export const rowContainer = formContainer('MF_MRE_FRM', frameworkForm('MF_MRE_MAINFORM', []), {
  ACTIONS: [action('SAVE')],
});
