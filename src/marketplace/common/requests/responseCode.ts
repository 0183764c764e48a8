/** The results of actions, and the answer to a cancellation, write the code in any case. */
export const isSuccess = ({ responseCode }: { responseCode?: string }): boolean =>
  String(responseCode).toUpperCase() === 'SUCCESS';
