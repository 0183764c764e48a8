import { showDialogBox } from '../common/screens/dialogBox';

export const tryAgain = 'Something went wrong. Please try again.';

/** Shows our own text. What the server says goes through `showFailure`, which escapes it. */
export const showError = (text = tryAgain): void => showDialogBox('ERROR', 'Error', text);
