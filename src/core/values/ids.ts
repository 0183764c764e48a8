let last = 0;

/** Returns a text that is unique for the life of the page. */
export const id = (): string => `vq-${++last}`;

/** The prefix of the id that a store gives each of its records. */
export const PHANTOM = 'vq-rec-';
