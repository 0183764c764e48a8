import type { ListAnswer } from '../../common/lists/answers';

/** What an operation on an order has come to, with the fields of its own. */
export interface OrderResult {
  responseCode?: string;
  /** For the user, as plain text. Dialogs take markup. */
  message?: string;
  [field: string]: unknown;
}

/** A list's view gives the result as its first record. Without one, the operation has failed. */
export const readViewAnswer = ({ response }: Partial<ListAnswer>): OrderResult =>
  response?.value?.ALL_RECORDS?.[0] ?? {};

/** The results of a view write the code in capitals, unless their screen says otherwise. */
export const isViewSuccess = ({ responseCode }: OrderResult): boolean => responseCode === 'SUCCESS';

/** For the results of actions, and for the answer to a cancellation. */
export const isSuccess = ({ responseCode }: OrderResult): boolean =>
  String(responseCode).toUpperCase() === 'SUCCESS';
