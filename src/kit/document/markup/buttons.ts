import { controlAt } from './controls';

const buttons =
  'a, button, [role="button"], input:is([type="button"], [type="submit"], [type="image"])';

/** Returns the button or link that the user has pressed, if the target of the press is one or lies within one. */
export const buttonAt = (target: Element): HTMLElement | null => controlAt(target, buttons);
