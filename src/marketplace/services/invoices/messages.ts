/**
 * Texts for the user after a failure or an incomplete form.
 */
export const tryAgain = 'Something went wrong. Please try again.';

export const missingFields = 'Please fill all the required fields.';
