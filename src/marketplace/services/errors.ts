/**
 * Holds the general text for a failure that a retry may solve.
 */
export const tryAgain = 'Something went wrong. Please try again.';
