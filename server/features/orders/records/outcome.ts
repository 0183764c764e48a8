/** The result of a change, or the reason why it was refused. */
export interface Outcome {
  responseCode: 'SUCCESS' | 'FAIL';
  message: string;
}

export const done = (message: string): Outcome => ({ responseCode: 'SUCCESS', message });
export const refused = (message: string): Outcome => ({ responseCode: 'FAIL', message });
