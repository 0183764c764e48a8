import { ns } from '#core/values/namespace';

declare global {
  /** What the marketplace's screens call by a global name. A file adds its own at its end. */
  interface Zav {}
  var zav: Zav;
}

export const zav = ns('zav') as Zav;
