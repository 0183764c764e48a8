import type { Owner } from '#core/components/lifetime';
import { listen } from '../listen';

/** The element that a key of the user's is pressing just now. */
let pressed: HTMLElement | undefined;

/** Clicks an element for the user, who has pressed a key there. */
export function clickForUser(element: HTMLElement): void {
  pressed = element;
  element.click();
  pressed = undefined;
}

/** Returns whether a press is the user's own, by a finger, the mouse or a key, and not one by code. */
export const isUsersPress = ({ isTrusted, target }: Event): boolean =>
  isTrusted || (pressed !== undefined && target === pressed);

/** Lets the keys of a button press elements that only look like one. */
export function pressByKey(
  owner: Pick<Owner, 'own'>,
  container: HTMLElement,
  selector: string,
): void {
  listen(owner, container, 'keydown', selector, (event) => {
    if (event.key !== 'Enter' && event.key !== ' ') return;
    event.preventDefault();
    clickForUser(event.currentTarget);
  });
}
