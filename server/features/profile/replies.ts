/**
 * Builds the answers of profile actions, which differ in their `REPLY_TYPE`.
 */
export const refusal = (message: string) => ({ REPLY_TYPE: 'FAILURE', message });

export const success = (message: string) => ({ REPLY_TYPE: 'SUCCESS', message });
