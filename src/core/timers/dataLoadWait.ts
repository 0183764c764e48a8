import { vq } from '../root';
import { isNumber } from '../values/kinds';

declare global {
  interface VqRoot {
    dataLoadCallBackTimer: typeof dataLoadCallBackTimer;
  }
}

let wait = 100;

/** Holds how long a load waits for the widget's own data handler, in ms. */
export const dataLoadCallBackTimer = {
  getTimeout: () => wait,
  setTimeout(given: unknown): void {
    if (isNumber(given)) wait = given;
  },
};

vq.dataLoadCallBackTimer = dataLoadCallBackTimer;
