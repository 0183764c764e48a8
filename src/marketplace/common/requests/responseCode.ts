/** The results of actions, and the answer to a cancellation, write the code in any case. */
export const isSuccess = ({ responseCode }: { responseCode?: string }): boolean =>
  String(responseCode).toUpperCase() === 'SUCCESS';

/** An answer that lacks the code is neither a success nor a refusal. */
export const isRefusal = ({ responseCode }: { responseCode?: string }): boolean =>
  String(responseCode).toUpperCase() === 'FAIL';
