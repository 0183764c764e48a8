import { followPresses } from '#core/events/presses';
import { locatePresses } from '#forms/containers/formLocks';
import { senderOf, windowOf } from './formParts';

/** A widget, and the windows that have opened over it. */
let pressed: Element[] = [];

/** A press in a menu belongs to the widget or window from which it has opened. */
followPresses(({ isTrusted, target }) => {
  if (!isTrusted || !(target instanceof Element)) return;
  const window = windowOf(target);
  const widget = senderOf(target);
  const below = pressed.filter((part) => part.isConnected && part !== window);
  if (window) pressed = [...below, window];
  else if (widget) pressed = [widget];
});

locatePresses(() => pressed);
