import { isSecondTap } from '#core/events/secondTap';

/** Windows, menus and lists lie over the page, and over each other. */
const layers = 'dialog, [popover]';

/** After this time the user has seen what has come under the pointer. */
const longestBreak = 500;

let latest: { layer: Element | null; timeStamp: number } = { layer: null, timeStamp: 0 };

/**
 * The first click may open a window or a menu under the pointer, or close the one that lay there. The rest of a hasty
 * double click would then answer a question that nobody has read, or open the record below a menu.
 */
function spareOtherLayers(event: MouseEvent): void {
  const { target, timeStamp } = event;
  const layer = target instanceof Element ? target.closest(layers) : null;
  const isLate = timeStamp - latest.timeStamp > longestBreak;
  if (isSecondTap(event) && layer !== latest.layer && !isLate) {
    event.preventDefault();
    event.stopImmediatePropagation();
  } else latest = { layer, timeStamp };
}

for (const type of ['click', 'dblclick'] as const) addEventListener(type, spareOtherLayers, true);
