/** The position in pixels from the window's upper left corner. */
export interface PressPosition {
  clientX: number;
  clientY: number;
}

declare global {
  interface GlobalEventHandlersEventMap {
    /** A listener that uses the press prevents its default, which is the tap that would follow. */
    longpress: CustomEvent<PressPosition>;
  }
}

const wait = 500;
/** A finger that rests still moves by up to this many pixels. */
const sway = 10;

let finger: Touch | undefined;
let timer: ReturnType<typeof setTimeout>;
let isReported = false;
let isUsed = false;

function report(target: EventTarget | null, { clientX, clientY }: PressPosition): void {
  const detail = { clientX, clientY };
  const press = new CustomEvent('longpress', { detail, bubbles: true, cancelable: true });
  isUsed = !target?.dispatchEvent(press);
}

function release(): void {
  clearTimeout(timer);
  finger = undefined;
}

function begin({ touches }: TouchEvent): void {
  release();
  isReported = false;
  isUsed = false;
  const [first] = touches;
  if (!first || touches.length > 1) return;
  finger = first;
  timer = setTimeout(() => {
    isReported = true;
    report(first.target, first);
  }, wait);
}

function move({ changedTouches: [now] }: TouchEvent): void {
  if (!finger || !now) return;
  const way = Math.hypot(now.clientX - finger.clientX, now.clientY - finger.clientY);
  if (way > sway) release();
}

const passive = { capture: true, passive: true };
document.addEventListener('touchstart', begin, passive);
document.addEventListener('touchmove', move, passive);
document.addEventListener('touchcancel', release, passive);
document.addEventListener('scroll', release, passive);
document.addEventListener(
  'touchend',
  (event) => {
    release();
    if (isUsed && event.cancelable) event.preventDefault();
    isUsed = false;
  },
  { capture: true, passive: false },
);

// For a long press only some web views raise this event. All raise it for the right mouse button.
document.addEventListener(
  'contextmenu',
  (event) => {
    const isTouch = (event as PointerEvent).pointerType === 'touch';
    if (isTouch && isReported) return;
    release();
    isReported = isTouch;
    report(event.target, event);
    // Otherwise the browser opens its own menu.
    if (isUsed) event.preventDefault();
  },
  true,
);
