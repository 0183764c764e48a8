import { readListAnswer } from '#core/store/listAnswer';

/** The result of an operation on an order. Each operation adds fields of its own. */
export interface OrderResult {
  responseCode?: string;
  /** The server's markup for the user. A dialog cleans it. */
  message?: string;
  [field: string]: unknown;
}

/** For an operation of a list's view, the first record is the result. Without records the operation has failed. */
export const readViewAnswer = (answer: unknown): OrderResult =>
  readListAnswer<OrderResult>(answer).records[0] ?? {};

/** These results have the code in capitals, except on a few screens. */
export const isViewSuccess = ({ responseCode }: OrderResult): boolean => responseCode === 'SUCCESS';
