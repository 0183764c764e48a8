import { vq } from '../root';

declare global {
  interface VqRoot {
    resetContent: typeof resetContent;
  }
}

let counter = 0;

/** While this is above 0, the page is about to reload, and late answers no longer matter. */
export const resetContent = {
  getCounter: (): number => counter,
  setCounter(): void {
    counter += 1;
  },
};

vq.resetContent = resetContent;
