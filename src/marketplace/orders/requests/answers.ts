import { readListAnswer } from '#core/store/listAnswer';
import { readMessage } from '../../common/requests/readMessage';

/** The result of an operation on an order. Each operation adds fields of its own. */
export interface OrderResult {
  responseCode?: string;
  /** Plain text for the user, so it must be escaped for a dialog. */
  message?: string;
  [field: string]: unknown;
}

/** For an operation of a list's view, the first record is the result. Without records the operation has failed. */
export const readViewAnswer = (answer: unknown): OrderResult =>
  readMessage(readListAnswer<OrderResult>(answer).records[0] ?? {});

/** These results have the code in capitals, except on a few screens. */
export const isViewSuccess = ({ responseCode }: OrderResult): boolean => responseCode === 'SUCCESS';
