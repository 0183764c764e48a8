import { readListAnswer } from '#core/store/listAnswer';

/** Says how an operation on an order has ended. Each operation adds fields of its own. */
export interface OrderResult {
  responseCode?: string;
  /** Is plain text for the user, so it must be escaped for a dialog. */
  message?: string;
  [field: string]: unknown;
}

/** A list's view gives the result as its first record. Without one, the operation has failed. */
export const readViewAnswer = (answer: unknown): OrderResult =>
  readListAnswer(answer).records[0] ?? {};

/** The results of a view write the code in capitals, unless their screen says otherwise. */
export const isViewSuccess = ({ responseCode }: OrderResult): boolean => responseCode === 'SUCCESS';
