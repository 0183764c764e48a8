import type { Owner } from '#core/components/lifetime';
import { listen } from './listen';

/** Lets the keys of a button press elements that only look like one. */
export function pressByKey(
  owner: Pick<Owner, 'own'>,
  container: HTMLElement,
  selector: string,
): void {
  listen(owner, container, 'keydown', selector, (event) => {
    if (event.key !== 'Enter' && event.key !== ' ') return;
    event.preventDefault();
    event.currentTarget.click();
  });
}
