import type { Owner } from '#core/components/lifetime';
import { isForeign } from '#kit/document/foreignParts';
import { $ } from '#kit/document/jquery';

/** The plug-in iCheck, which draws boxes and radio buttons anew, and the drop-downs of jQuery UI have events of their own. */
const changeHandlers = ['onchange', 'onifChanged', 'onselectmenuchange'];

type Handler = ((event: unknown) => unknown) | null | undefined;

/** Users never untick a radio button, but choose another one. */
const isLostChoice = (control: Element): boolean =>
  control.matches('[type="radio" i]:not(:checked)');

/**
 * Lets the app hear of what its user chooses with the scripts of another firm's page, which may draw all drop-downs, boxes
 * and radio buttons anew. The jQuery of that page tells only its own listeners of the change, and the handlers in
 * properties such as `onchange`.
 */
export function hearForeignChanges(owner: Pick<Owner, 'own'>): void {
  const root = document.documentElement as unknown as Record<string, Handler>;
  let isPassingOn = false;
  const passOn = (event: unknown) => {
    // Whoever hears the browser's event may tell of the same change again.
    if (isPassingOn || event instanceof Event || event instanceof $.Event) return;
    const { target } = event as Event;
    const isControl = target instanceof Element && target.matches('input, select, textarea');
    if (!isControl || isForeign(target) || isLostChoice(target)) return;
    isPassingOn = true;
    target.dispatchEvent(new Event('change', { bubbles: true }));
    isPassingOn = false;
  };
  for (const name of changeHandlers) {
    const firmsHandler = root[name];
    root[name] = (event) => {
      firmsHandler?.call(root, event);
      passOn(event);
    };
    owner.own(() => {
      root[name] = firmsHandler;
    });
  }
}
