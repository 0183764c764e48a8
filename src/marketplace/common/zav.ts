import { ns } from '#core/values/namespace';

declare global {
  /** The marketplace's screens call these by a global name. Each file that adds some declares them itself. */
  interface Zav {}
  var zav: Zav;
}

export const zav = ns('zav') as Zav;
