import { vq } from '../root';

declare global {
  interface VqJsutil {
    getRandomNumber: typeof getRandomNumber;
  }
}

/** Returns a whole number, because screens also use it in the ids of elements. */
export const getRandomNumber = (): number => Math.floor(Math.random() * Number.MAX_SAFE_INTEGER);

vq.jsutil.getRandomNumber = getRandomNumber;
