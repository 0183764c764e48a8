import { ns } from '#core/values/namespace';

declare global {
  /** The marketplace's screens call these by a global name. A file adds its own at its end. */
  interface Zav {}
  var zav: Zav;
}

export const zav = ns('zav') as Zav;
