import type { Placement } from '@floating-ui/dom';
import { isSecondTap } from '#core/events/secondTap';
import { id } from '#core/values/ids';
import { takeBackKeyFirst } from '#device/lifeCycle/backKey';
import { float } from '../document/elements/floating';
import { whenRemoved } from '../document/elements/removal';
import { isTouchDevice } from '../document/gestures/gestures';
import { takeKey } from '../document/gestures/takeKey';
import { onTapAnywhere } from '../document/gestures/taps';
import { cleanMarkup } from '../document/markup/cleanMarkup';
import { controlAt } from '../document/markup/controls';
import { placeBeside } from './placing';
import './tips.css';

const popOver = '[data-toggle="popover"]';
const marked = `[data-toggle="tooltip"], ${popOver}`;

let shown: { anchor: HTMLElement; box: HTMLElement; remove(): void; unfollow(): void } | undefined;

/** Removes the visible tip. There is never more than one. */
export function hideTip(): void {
  shown?.anchor.removeAttribute('aria-describedby');
  shown?.remove();
  shown?.unfollow();
  shown = undefined;
}

function addPart(box: HTMLElement, name: string): HTMLElement {
  const part = document.createElement('div');
  part.className = name;
  box.append(part);
  return part;
}

/**
 * Shows a tip with an element's title. A pop-over also shows the markup in the element's
 * attributes.
 */
export function showTip(anchor: HTMLElement): void {
  hideTip();
  const { originalTitle, content, placement, tipClass } = anchor.dataset;
  if (!originalTitle && !content) return;
  const box = document.createElement('div');
  const kind = anchor.matches(popOver) ? 'popover' : 'tooltip';
  box.className = [kind, tipClass].filter(Boolean).join(' ');
  box.role = 'tooltip';
  box.id = id();
  if (originalTitle) addPart(box, `${kind}-title`).textContent = originalTitle;
  if (content) addPart(box, `${kind}-content`).innerHTML = cleanMarkup(content);
  anchor.setAttribute('aria-describedby', box.id);
  shown = { anchor, box, remove: float(box, anchor), unfollow: whenRemoved(anchor, hideTip) };
  // A tip always moves to a side with room, as "auto" asks for.
  placeBeside(
    anchor,
    box,
    !placement || placement === 'auto' ? 'top' : (placement as Placement),
    6,
  );
}

takeBackKeyFirst(() => {
  // The pointer of a mouse may rest there by chance, and takes the tip along.
  const isPointedAt = !isTouchDevice() && shown?.anchor.matches(':hover');
  const isOpen = shown !== undefined && !isPointedAt;
  hideTip();
  return isOpen;
});

const hasSelectedText = (box: HTMLElement): boolean => {
  const selection = getSelection();
  return selection?.isCollapsed === false && box.contains(selection.anchorNode);
};

/** Says whether the user may be on the way into a pop-over to scroll it, or is copying its text. */
function isInUse(): boolean {
  if (!shown?.anchor.matches(popOver)) return false;
  const { anchor, box } = shown;
  return [anchor, box].some((one) => one.matches(':focus-within')) || hasSelectedText(box);
}

/**
 * A removed element raises no event, so its tip closes when the pointer or the focus moves
 * elsewhere.
 */
function follow({ target, type }: Event): void {
  // A pop-over may open under the pointer. It stays open there, so that the user can read it.
  if (shown?.box.contains(target as Element)) return;
  const anchor = controlAt(target as Element, marked);
  if (anchor === shown?.anchor) return;
  if (!anchor && type === 'mouseover' && isInUse()) return;
  hideTip();
  // When a menu or window closes, its opener gets the focus back. That alone opens no tip, since
  // the pointer may be elsewhere.
  const isPointedAt = type === 'mouseover' || (target as Element).matches(':focus-visible');
  if (anchor && isPointedAt && !isTouchDevice()) showTip(anchor);
}

document.addEventListener('mouseover', follow);
document.addEventListener('focusin', follow);
document.addEventListener(
  'keydown',
  (event) => {
    if (event.key !== 'Escape') return;
    if (shown?.anchor.matches(popOver)) takeKey(event);
    hideTip();
  },
  true,
);

/** Whoever selects text in a pop-over may release the button of the mouse beside it. */
let isPressedInside = false;

document.addEventListener(
  'mousedown',
  ({ target }) => {
    isPressedInside = shown?.box.contains(target as Element) === true;
  },
  true,
);

onTapAnywhere('*', (target, event) => {
  if (isPressedInside && !isTouchDevice()) return;
  const anchor = controlAt(target, popOver);
  // On a touch device, the next tap closes the tip, but not the second half of a double tap.
  const closes = anchor === shown?.anchor && isTouchDevice() && !isSecondTap(event);
  hideTip();
  if (anchor && !closes) showTip(anchor);
});
