import { plainText } from '#core/dialogs/plainText';
import { isSuccess } from '../../../common/requests/responseCode';
import { showResultBanner } from '../../../common/screens/banner';
import type { OrderResult } from '../../requests/answers';
import { showFailure } from '../../requests/showFailure';

/** Shows the result of an action, and returns whether it has succeeded. */
export function tellOutcome(result: OrderResult): boolean {
  const isDone = isSuccess(result);
  if (isDone) showResultBanner(plainText(result.message ?? ''));
  else showFailure(result, 'Error while processing data.');
  return isDone;
}
