let last = 0;

/** A text that no other call gives during the life of the page. */
export const id = (): string => `vq-${++last}`;

/** Prefix of the id that a store gives every record it takes in. */
export const PHANTOM = 'vq-rec-';
