import { followPresses, watchForPress } from '#core/events/presses';
import { locatePresses } from '#forms/containers/formLocks';
import { coverOf, senderOf } from './formParts';
import { buttonAt } from './markup/buttons';

/** A widget, and the windows and forms that have opened over it. */
let pressed: Element[] = [];

/** The same as of the latest press on a button, or in a frame. */
let leading: Element[] = [];

/** Returns whether the user has pressed something or typed since that press. */
export let hasGoneOn = watchForPress();

function lead(): void {
  leading = pressed;
  hasGoneOn = watchForPress();
}

/** A press in a menu belongs to the widget or window from which it has opened. */
function notePress(target: Element): void {
  const cover = coverOf(target);
  const widget = senderOf(target);
  const below = pressed.filter((part) => part.isConnected && part !== cover);
  if (cover) pressed = [...below, cover];
  else if (widget) pressed = [widget];
}

followPresses(({ isTrusted, type, target }) => {
  if (!isTrusted || !(target instanceof Element)) return;
  notePress(target);
  if (type === 'click' && buttonAt(target)) lead();
});

/**
 * Only the frame hears a press within it, but the focus goes there. A frame can also take that by itself, while the user
 * is elsewhere.
 */
addEventListener('blur', () => {
  const frame = document.activeElement;
  if (!(frame instanceof HTMLIFrameElement && frame.matches(':hover'))) return;
  notePress(frame);
  lead();
});

/**
 * What leads to another screen by itself, as after a timer, mostly follows a button. The user may have gone on to another
 * form since, and a choice there may lead elsewhere after a while, too. So only a part in which they have done both has
 * entries that are up to that code.
 */
function findLeading(): Element[] | undefined {
  if (pressed.length === 0) return undefined;
  const isAtOnce = globalThis.event?.target instanceof Element;
  return isAtOnce ? pressed : pressed.filter((part) => leading.includes(part));
}

locatePresses({ findPressed: () => pressed, findLeading });
