import type { Owner } from '#core/components/lifetime';
import { isForeign } from '#kit/document/foreignParts';
import { $ } from '#kit/document/jquery';

/**
 * Lets the app hear of what its user chooses with the scripts of another firm's page, which may draw all drop-downs anew.
 * The jQuery of that page tells only its own listeners of the change, and the handlers in the property `onchange`.
 */
export function hearForeignChanges(owner: Pick<Owner, 'own'>): void {
  const root = document.documentElement;
  const { onchange: firmsHandler } = root;
  let isPassingOn = false;
  const passOn = (event: unknown) => {
    // Whoever hears the browser's event may tell of the same change again.
    if (isPassingOn || event instanceof Event || event instanceof $.Event) return;
    const { target } = event as Event;
    const isControl = target instanceof Element && target.matches('input, select, textarea');
    if (!isControl || isForeign(target)) return;
    isPassingOn = true;
    target.dispatchEvent(new Event('change', { bubbles: true }));
    isPassingOn = false;
  };
  root.onchange = (event) => {
    firmsHandler?.call(root, event);
    passOn(event);
  };
  owner.own(() => {
    root.onchange = firmsHandler;
  });
}
