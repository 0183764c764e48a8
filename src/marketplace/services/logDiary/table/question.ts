/*
 * Turns a yes/no dialog into a promise of a boolean, which the submission waits for before it
 * sends anything.
 */
import type { Owner } from '#core/components/lifetime';
import { showDialog } from '#core/dialogs/dialog';
import { ownMarkup, ownText } from '../../../common/values/ownText';

const question =
  'Are you sure, you want to submit the Log Diary. Log diary once submitted cannot be modified again';

/** Resolves with the user's answer. Leaving the screen with the back key counts as no. */
export const isSubmissionMeant = (modalId: string, screen: Owner): Promise<boolean> =>
  new Promise((resolve) => {
    const dialog = showDialog(
      {
        dialogType: 'USERDEFINED',
        dialogStyle: 'YES_NO',
        modalId,
        title: ownText('Acknowledgment'),
        message: ownMarkup(question),
        closeInd: false,
      },
      () => resolve(true),
      () => resolve(false),
    );
    // Only the first call of resolve counts. A yes therefore stays a yes when the screen ends
    // later, and an unanswered question ends as false instead of leaving its caller waiting.
    screen.own(() => {
      dialog.close();
      resolve(false);
    });
  });
