import { endKeySeries, numberKey } from './keyNumbers';
import { endClickSeries, noteClick } from './secondTap';
import { forgetTyping, isStray } from './strayKeys';
import { numberTap } from './tapNumbers';

/** The latest press or click, also one by code. Code that runs a moment later may open a menu where that was. */
export let latestPress: MouseEvent | undefined;

let latestClick: MouseEvent | undefined;

/** The click before the latest one, which tells whether both have hit the same thing. */
export let clickBefore: MouseEvent | undefined;

function note(press: MouseEvent): void {
  latestPress = press;
  if (press.type !== 'click') return;
  clickBefore = latestClick;
  latestClick = press;
}

let pressCount = 0;

/**
 * Returns a function that tells whether the user has pressed something or typed since this call. Presses within a frame
 * don't count, since only the frame hears them.
 */
export function watchForPress(): () => boolean {
  const before = pressCount;
  return () => pressCount > before;
}

/** Browsers don't take these keys for something that the user does on the page. */
const silentKeys = /^(Escape|Shift|Control|Alt|AltGraph|Meta|CapsLock|NumLock)$/;

function countKey({ isTrusted, key }: KeyboardEvent): void {
  if (isTrusted && !silentKeys.test(key)) pressCount += 1;
}

/** A finger counts only when it leaves the screen, as in browsers, because until then it may scroll. */
function countPointer({ isTrusted, type, pointerType }: PointerEvent): void {
  const end = pointerType === 'mouse' ? 'pointerdown' : 'pointerup';
  if (isTrusted && type === end) pressCount += 1;
}

type Press = MouseEvent | KeyboardEvent;

type Rule = (press: Press) => boolean;

const rules: Rule[] = [];

/** The code that knows what has opened or closed under the user's hands says which presses are not meant for it. */
export function dropPresses(rule: Rule): void {
  rules.push(rule);
}

const isMissed: Rule = (press) => rules.some((rule) => rule(press));

function drop(press: Press): void {
  press.preventDefault();
  press.stopImmediatePropagation();
}

function dropMissed(press: MouseEvent): void {
  if (isMissed(press)) drop(press);
}

/** The key that is down and has been dropped. */
let droppedKey: string | undefined;

/** Some browsers press a button when the key is released. */
function dropMissedKey(event: KeyboardEvent): void {
  if (event.type === 'keydown') {
    droppedKey = isMissed(event) || isStray(event) ? event.key : undefined;
  }
  // Browsers that fill in a form send keys without a name.
  if (droppedKey && event.key === droppedKey) drop(event);
}

type Follower = (press: Press) => void;

const followers: Follower[] = [];

/**
 * Runs a function at each click, right click and key, before the page reacts to it. Where a press belongs has to be found
 * out then, because it may remove its own target, or end the form around it.
 */
export function followPresses(follower: Follower): void {
  followers.push(follower);
}

const tell: Follower = (press) => {
  for (const follower of followers) follower(press);
};

/** What happens at each event, in this order. A press that is dropped goes no further. */
const steps = {
  pointerdown: [countPointer, forgetTyping, note],
  pointerup: [countPointer],
  mousedown: [dropMissed],
  click: [numberTap, noteClick, dropMissed, note, tell],
  dblclick: [dropMissed],
  contextmenu: [note, tell],
  keydown: [countKey, numberKey, endClickSeries, dropMissedKey, tell],
  keyup: [dropMissedKey],
  input: [endKeySeries],
};

// All code that listens to every press imports this file, so these listeners run before any other on the page. Rules of
// forms need it, too, and also run without a page.
if (typeof document === 'object') {
  for (const [type, listeners] of Object.entries(steps)) {
    for (const listener of listeners) addEventListener(type, listener as EventListener, true);
  }
}
