import { onceFollowed } from './router';

/** Waits until the browser has reported each change of the address, and the screen matches it. */
export const settled = () =>
  new Promise<void>((resolve) => setTimeout(() => onceFollowed(resolve)));
