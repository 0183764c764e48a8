import { vq } from '../root';
import { isNumber } from '../values/kinds';

declare global {
  interface VqRoot {
    dataLoadCallBackTimer: typeof dataLoadCallBackTimer;
  }
}

let wait = 100;

/** The number of milliseconds for which a load waits for the widget's own data handler. */
export const dataLoadCallBackTimer = {
  getTimeout: () => wait,
  setTimeout(given: unknown): void {
    if (isNumber(given)) wait = given;
  },
};

vq.dataLoadCallBackTimer = dataLoadCallBackTimer;
