import { latestStep } from '#core/events/latestStep';
import { followPresses } from '#core/events/presses';
import type { Leaving } from '#core/leaving/leaving';
import { standingForms, viewOf } from '#forms/submission/standingForms';
import { coverOf, senderOf, widgetOf, widgetPopupOf, windowOf } from '../document/forms/formParts';
import { buttonAt } from '../document/markup/buttons';
import { isTextPart } from '../document/markup/controls';

/** What the code that runs now follows from. */
interface Origin {
  /** Where the user has pressed last: a widget, and the windows and forms that have opened over it. */
  pressed: Element[];
  /**
   * The parts of the page whose entries are up to code that goes on to another screen, or nothing if the user hasn't
   * pressed anywhere.
   */
  leading: Element[] | undefined;
  /** It was a step of the user's own, and not a press at a form or in a window. */
  isUsers: boolean;
}

let pressed: Element[] = [];

/** The same as of the latest press on a button, or in a frame. */
let led: Element[] = [];

/** Set while a later part of a step runs, as after an answer. */
let begun: Origin | undefined;

/** A press in a menu belongs to the widget or window from which it has opened. */
function notePress(target: Element): void {
  const cover = coverOf(target);
  const widget = senderOf(target);
  const below = pressed.filter((part) => part.isConnected && part !== cover);
  if (cover) pressed = [...below, cover];
  else if (widget) pressed = [widget];
}

const isAtForm = (target: Element): boolean =>
  standingForms().some((form) => {
    const view = viewOf(form);
    return view && widgetOf(view)?.contains(target);
  });

/** A widget in a pop-up leads away like those on the page below. Other windows ask something, or belong to a form. */
function isInQuestion(target: Element): boolean {
  const window = windowOf(target);
  return window !== null && !window.contains(widgetPopupOf(target));
}

/**
 * What follows a press at a form or in a window is up to business code, which may go on to another screen when that form
 * has been sent. The user is only asked about forms elsewhere on the page. What follows any other press is a step of the
 * user's own, and so is a link that somebody else has written into a text there.
 */
function isOwnStep(target: Element): boolean {
  const link = target.closest('a[href]');
  const isLinkInText = link !== null && isTextPart(link);
  return isLinkInText || (!isInQuestion(target) && !isAtForm(target));
}

followPresses(({ isTrusted, type, target }) => {
  if (!isTrusted || !(target instanceof Element)) return;
  notePress(target);
  if (type === 'click' && buttonAt(target)) led = pressed;
  if (type !== 'keydown') latestStep.isUsers = isOwnStep(target);
});

/**
 * Only the frame hears a press within it, but the focus goes there. A frame can also take that by itself, while the user
 * is elsewhere.
 */
addEventListener('blur', () => {
  const frame = document.activeElement;
  if (!(frame instanceof HTMLIFrameElement && frame.matches(':hover'))) return;
  notePress(frame);
  led = pressed;
});

/**
 * What leads to another screen by itself, as after a timer, mostly follows a button. The user may have gone on to another
 * form since, and a choice there may lead elsewhere after a while, too. So only a part in which they have done both has
 * entries that are up to that code.
 */
function findLeading(): Element[] | undefined {
  if (pressed.length === 0) return undefined;
  const isAtOnce = globalThis.event?.target instanceof Element;
  return isAtOnce ? pressed : pressed.filter((part) => led.includes(part));
}

/**
 * Returns what the code that runs now follows from. The user may have gone on to a form since their own step began, and
 * would lose what they have entered there, so that one counts in either case.
 */
export const findOrigin = (): Origin => ({
  pressed: begun?.pressed ?? pressed,
  leading: begun ? begun.leading : findLeading(),
  isUsers: latestStep.isUsers || begun?.isUsers === true,
});

export const withinStep: Leaving['withinStep'] = (callback) => {
  const origin = findOrigin();
  return (...given) => {
    const outer = begun;
    begun = origin;
    try {
      callback(...given);
    } finally {
      begun = outer;
    }
  };
};
