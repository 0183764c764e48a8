import { leaving } from '#core/leaving/leaving';
import { openChanges } from '#core/server/openChanges';
import { frameworkText } from '#core/texts/frameworkText';

/** The session may end before the server gets to what the user has just sent. */
const unansweredNotice = (): string =>
  openChanges.size > 0
    ? frameworkText(
        'MSG_STEP_UNANSWERED',
        'Your last step has no answer yet, so it may not be saved.',
      )
    : '';

/** Adds to the question before a logout what the user would lose with that, since nothing asks them afterwards. */
export const logoutQuestion = (question: string): string =>
  [question, unansweredNotice(), leaving.lossNotice()].filter(Boolean).join('\n');
