/** The place is measured in pixels from the window's upper left corner. */
export interface PressPlace {
  clientX: number;
  clientY: number;
}

declare global {
  interface GlobalEventHandlersEventMap {
    /** Whoever uses the press prevents its default, which is the tap that would follow. */
    longpress: CustomEvent<PressPlace>;
  }
}

const wait = 500;
/** No finger rests quite still. */
const sway = 10;

let finger: Touch | undefined;
let timer: ReturnType<typeof setTimeout>;
let isReported = false;
let isUsed = false;

function report(target: EventTarget | null, { clientX, clientY }: PressPlace): void {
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

// Some web views raise this event for a long press, others only for the right button of a mouse.
document.addEventListener(
  'contextmenu',
  (event) => {
    const isTouch = (event as PointerEvent).pointerType === 'touch';
    if (isTouch && isReported) return;
    release();
    isReported = isTouch;
    report(event.target, event);
    // The browser has a menu of its own.
    if (isUsed) event.preventDefault();
  },
  true,
);
