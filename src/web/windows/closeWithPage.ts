import { whenRemoved } from '#kit/document/elements/removal';
import { $ } from '#kit/document/jquery';
import { textOfHash } from '#kit/layouts/addressCipher';

const shownAddress = (): string => textOfHash(location.hash);

/**
 * Removes a window when another address opens. The user would not expect a form of the earlier page above the next
 * one. Whatever stands in the window ends with it.
 */
export function closeWithPage(element: HTMLElement): void {
  // Code may change the address and open a window right afterwards, before the browser reports the change.
  const address = shownAddress();
  const follow = () => {
    if (shownAddress() !== address) $(element).remove();
  };
  addEventListener('hashchange', follow);
  whenRemoved(element, () => removeEventListener('hashchange', follow));
}
