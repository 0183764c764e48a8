import { action, formContainer } from '../../builders/forms';
import { frameworkForm } from './frameworkForm';

/** "More" in a table of rows opens this window, into which the app puts the row's form. */
export const rowContainer = formContainer('MF_MRE_FRM', frameworkForm('MF_MRE_MAINFORM', []), {
  ACTIONS: [action('SAVE')],
});
