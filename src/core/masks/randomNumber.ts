import { vq } from '../root';

declare global {
  interface VqJsutil {
    getRandomNumber: typeof getRandomNumber;
  }
}

/** Returns a whole number, since screens also build element ids from it. */
export const getRandomNumber = (): number => Math.floor(Math.random() * Number.MAX_SAFE_INTEGER);

vq.jsutil.getRandomNumber = getRandomNumber;
