import { isForeign } from '#kit/document/foreignParts';

const hasEmptyAddress = ({ target }: MouseEvent): boolean =>
  (target as Element).closest?.('a, area')?.getAttribute('href') === '#';

/**
 * Markup gives controls the address "#". Following it would open the first workspace, and lose all that the user has
 * typed.
 */
function stay(event: MouseEvent): void {
  if (hasEmptyAddress(event)) event.preventDefault();
}

/**
 * Another firm's scripts may take a press that is prevented for one that is dealt with. So the app waits until they have
 * had it, or keep it from all others.
 */
function stayOrWait(event: MouseEvent): void {
  if (!isForeign(event.target as Element)) {
    stay(event);
    return;
  }
  for (const name of ['stopPropagation', 'stopImmediatePropagation'] as const) {
    event[name] = () => {
      stay(event);
      Event.prototype[name].call(event);
    };
  }
}

// A control may stop its clicks from bubbling up to the document, so the document captures them.
document.addEventListener('click', stayOrWait, { capture: true });
addEventListener('click', stay);
