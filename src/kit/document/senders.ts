import { followPresses } from '#core/events/presses';
import { locatePresses } from '#forms/containers/formLocks';
import { coverOf, senderOf } from './formParts';

/** A widget, and the windows and forms that have opened over it. */
let pressed: Element[] = [];

/** A press in a menu belongs to the widget or window from which it has opened. */
function notePress(target: Element): void {
  const cover = coverOf(target);
  const widget = senderOf(target);
  const below = pressed.filter((part) => part.isConnected && part !== cover);
  if (cover) pressed = [...below, cover];
  else if (widget) pressed = [widget];
}

followPresses(({ isTrusted, target }) => {
  if (isTrusted && target instanceof Element) notePress(target);
});

/**
 * Only the frame hears a press within it, but the focus goes there. A frame can also take that by itself, while the user
 * is elsewhere.
 */
addEventListener('blur', () => {
  const frame = document.activeElement;
  if (frame instanceof HTMLIFrameElement && frame.matches(':hover')) notePress(frame);
});

locatePresses(() => pressed);
