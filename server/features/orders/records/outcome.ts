/** An outcome says why a change was refused, or what it did. */
export interface Outcome {
  responseCode: 'SUCCESS' | 'FAIL';
  message: string;
}

export const done = (message: string): Outcome => ({ responseCode: 'SUCCESS', message });
export const refused = (message: string): Outcome => ({ responseCode: 'FAIL', message });
