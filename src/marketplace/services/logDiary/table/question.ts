import { vq } from '#core/root';

const question =
  'Are you sure, you want to submit the Log Diary. Log diary once submitted cannot be modified again';

/** Resolves with the user's answer. Only the two buttons close the question. */
export const isSubmissionMeant = (modalId: string): Promise<boolean> =>
  new Promise((resolve) => {
    const answer = (isMeant: boolean) => () => {
      dialog.close();
      resolve(isMeant);
    };
    const dialog = new vq.Dialog({
      dialogType: 'USERDEFINED',
      dialogStyle: 'YES_NO',
      modalId,
      title: 'Acknowledgment',
      message: question,
      closeInd: false,
      yesHandler: answer(true),
      noHandler: answer(false),
    });
    dialog.show();
  });
