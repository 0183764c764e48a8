import { onceFollowed } from './router';

/** Waits until the browser has told of each change of the address, and the screens have followed. */
export const settled = () =>
  new Promise<void>((resolve) => setTimeout(() => onceFollowed(resolve)));
