import { isSuccess } from '../../../common/requests/responseCode';
import { showSuccessMessage } from '../../../common/screens/banner';
import { showFailure } from '../../guarantee/showFailure';
import type { OrderResult } from '../../requests/answers';

/** The banner stands above the screen, which the user may have scrolled away from. */
function showBanner(message?: string): void {
  showSuccessMessage(message);
  document.querySelector('.zav-banner')?.scrollIntoView({ block: 'center' });
}

/** Tells the user how an action has ended, and returns whether it has succeeded. */
export function tellOutcome(result: OrderResult): boolean {
  const isDone = isSuccess(result);
  if (isDone) showBanner(result.message);
  else showFailure(result, 'Error while processing data.');
  return isDone;
}
