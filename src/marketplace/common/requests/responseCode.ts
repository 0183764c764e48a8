/** In the results of actions and in the answer to a cancellation, the code may have any letter case. */
export const isSuccess = ({ responseCode }: { responseCode?: string }): boolean =>
  String(responseCode).toUpperCase() === 'SUCCESS';

/** An answer without the code is neither a success nor a refusal. */
export const isRefusal = ({ responseCode }: { responseCode?: string }): boolean =>
  String(responseCode).toUpperCase() === 'FAIL';
