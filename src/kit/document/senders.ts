import { latestStep } from '#core/events/latestStep';
import { followPresses, watchForPress } from '#core/events/presses';
import { locatePresses } from '#forms/containers/formLocks';
import { isForeign } from './foreignParts';
import { coverOf, senderOf } from './formParts';
import { buttonAt } from './markup/buttons';

/** A widget, and the windows and forms that have opened over it. */
let pressed: Element[] = [];

/** The same as of the latest press on a button, or in a frame. */
let leading: Element[] = [];

/** When that press was. */
let ledAt = 0;

/**
 * In milliseconds. What comes later and follows no answer has nothing to do with the button. Another firm's page may load
 * itself anew every few minutes.
 */
const longestLead = 10_000;

/** Returns whether the user has pressed something or typed since then. */
export let hasGoneOn = watchForPress();

function lead(): void {
  leading = pressed;
  ledAt = Date.now();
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
  if (!isTrusted || !(target instanceof Element) || isForeign(target)) return;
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
  if (isForeign(frame)) {
    latestStep.isUsers = true;
    return;
  }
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
  if (isAtOnce) return pressed;
  const isLate = Date.now() - ledAt > longestLead;
  return isLate ? [] : pressed.filter((part) => leading.includes(part));
}

locatePresses({ findPressed: () => pressed, findLeading });
