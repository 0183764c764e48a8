import { watchForPress } from '#core/events/presses';
import { ownGlobal } from '#core/values/ownGlobal';
import { type Entry, entryOnShow, latestEntry, replaceAddress } from './historyEntries';

/** A step within the page that the user takes in the browser's history, or that a script takes for them. */
export interface HistoryStep {
  from: string;
  /** The step starts at an entry that shows the same screen as the one before. */
  isFromSpare: boolean;
  to: string;
  /** By how many entries the step leads back. It is negative for steps forward. */
  stepsBack: number;
  /** Takes the step after all. */
  goOn(): void;
}

/** Returns whether the user has to stay where they are. */
type Holder = (step: HistoryStep) => boolean;

const holders: Holder[] = [];

/** Has a function decide on each step before the app follows it. With `isFirst`, it is asked before those so far. */
export function holdSteps(holder: Holder, isFirst = false): void {
  if (isFirst) holders.unshift(holder);
  else holders.push(holder);
}

/** True while a step is on its way that no holder is asked about. */
let isDecided = false;

function go(steps: number): void {
  isDecided = true;
  history.go(steps);
}

/** Collects what the app itself wants to do in the history while it decides on a step of the user's. */
let waitingSteps: (() => void)[] | undefined;

/** Goes back for the app itself. Only a step of the user's closes windows, and asks about forms. */
export function stepBack(): void {
  if (waitingSteps) waitingSteps.push(stepBack);
  else go(-1);
}

/** A window that has opened on the first screen meanwhile has taken the place of the entries after it. */
function goTo({ key, url }: NavigationDestination): void {
  const { currentEntry } = navigation;
  const entry = navigation.entries().find((one) => one.key === key);
  if (entry && currentEntry) go(entry.index - currentEntry.index);
  else location.assign(url);
}

/** The browser goes to an entry without the app, and the screen stays as it is. */
interface Detour {
  number: number;
  /** Runs when the browser has arrived. */
  then?: () => void;
  scrolledTo: [number, number];
}

let detour: Detour | undefined;

function startDetour(number: number, then?: () => void): void {
  detour = { number, then, scrolledTo: [scrollX, scrollY] };
}

let afterDetour = (): void => {};

/** Has a function run when the browser is back at the screen on show. */
export function followDetours(given: () => void): void {
  afterDetour = given;
}

let isAgreed = false;

/** Returns whether the user was asked about their latest step, and has taken it after all. */
export const hasAgreedToStep = (): boolean => isAgreed;

/** Asks the holders about a step from this entry, to which the browser comes back if the user has to stay. */
function hold({ number, isSpare }: Entry, step: Omit<HistoryStep, 'isFromSpare'>): void {
  const own: (() => void)[] = [];
  waitingSteps = own;
  isAgreed = false;
  const agree = () => {
    isAgreed = true;
    step.goOn();
  };
  const isHeld = holders.some((holds) => holds({ ...step, isFromSpare: isSpare, goOn: agree }));
  waitingSteps = undefined;
  // What the key has closed may have had an entry of its own, which the app then leaves.
  const goOn = () => {
    for (const run of own) run();
  };
  if (isHeld) startDetour(number, goOn);
  else goOn();
}

/** Returns whether the user has pressed something after their latest step. Before the first one, a later press will do. */
let hasPressed = (): boolean => true;

/**
 * Returns whether the app may add an entry: the user has pressed something after their latest step, and the browser isn't
 * on its way to another entry, which would be gone.
 */
export const mayAddEntry = (): boolean => !detour && hasPressed();

/** The addresses between which the browser has just gone without the app. It reports that later. */
const passed = new Set<string>();

function goOnDetour({ number, then, scrolledTo }: Detour): void {
  // The browser scrolls to where the user has been in the other entry.
  requestAnimationFrame(() => scrollTo(...scrolledTo));
  const steps = number - entryOnShow().number;
  if (steps !== 0) {
    go(steps);
    return;
  }
  detour = undefined;
  then?.();
  afterDetour();
}

// A quick next press may lead out of the page. If the user then stays, the browser has dropped the step before.
addEventListener('beforeunload', () => {
  setTimeout(() => {
    if (detour) goOnDetour(detour);
  });
});

/** True while the user's step back leads out of the page, for which it has to pass the first entry. */
let isLeaving = false;

export const isLeavingForUser = (): boolean => isLeaving;

function leavePage(): void {
  isLeaving = true;
  stepBack();
  // The user may want to stay, or there may be no other page.
  setTimeout(() => {
    isLeaving = false;
    isDecided = false;
  }, 1000);
}

/**
 * A browser lets the page refuse only one step after each press of the user's, so a step that is held is done, and then
 * undone. A new entry in its place would make the browser's buttons skip all entries of the page.
 */
ownGlobal('navigation')?.addEventListener('navigate', (event) => {
  const { navigationType, destination, userInitiated } = event;
  if (navigationType !== 'traverse' || !destination.sameDocument) return;
  if (detour || (isDecided && !userInitiated)) return;
  const stepsBack = (navigation.currentEntry?.index ?? 0) - destination.index;
  // A script may have added this entry.
  const number = history.state?.entry ?? latestEntry().number + 1;
  const goOn = () => goTo(destination);
  hold({ ...latestEntry(), number }, { from: location.href, to: destination.url, stepsBack, goOn });
});

addEventListener(
  'popstate',
  (event) => {
    const before = latestEntry();
    const isNew = history.state?.entry === undefined;
    const { number, address } = entryOnShow();
    const stepsBack = isNew ? 0 : before.number - number;
    // The user may stay, so a question about a step that is done must not add an entry in the place of the one they left.
    if (!ownGlobal('navigation') && stepsBack !== 0) hasPressed = watchForPress();
    // An older browser reports a step only when it is done.
    const isLate = !ownGlobal('navigation') && !isDecided && !detour && stepsBack !== 0;
    if (isLate) {
      hold(before, { from: before.address, to: address, stepsBack, goOn: () => go(-stepsBack) });
    }
    isDecided = false;
    // The app has opened another screen on the way.
    if (isNew) detour = undefined;
    const isPassing = before.isSpare && stepsBack === 1;
    if (!detour && !isPassing) {
      if (stepsBack !== 0) hasPressed = watchForPress();
      passed.clear();
      return;
    }
    event.stopImmediatePropagation();
    passed.add(before.address).add(address);
    if (detour) goOnDetour(detour);
    else {
      // The user may have chosen another layout since the spare entry was added.
      replaceAddress(before.address);
      leavePage();
    }
  },
  { capture: true },
);

addEventListener(
  'hashchange',
  (event) => {
    if (passed.has(event.oldURL) && passed.has(event.newURL)) event.stopImmediatePropagation();
  },
  { capture: true },
);

/** In milliseconds. A cheap phone may take its time for a step. */
const longestStep = 5000;

/** Ends the wait for the step to the first entry. */
let waitForFirst: ReturnType<typeof setTimeout> | undefined;

/**
 * Each entry that the page has added would lead to the landing page once more, so that takes the place of the first one.
 * If the browser has dropped that by now, it wouldn't move.
 */
export function toFirstEntry(next: () => void): void {
  const { index = Number.POSITIVE_INFINITY } = ownGlobal('navigation')?.currentEntry ?? {};
  if (index < entryOnShow().number) {
    next();
    return;
  }
  clearTimeout(waitForFirst);
  waitForFirst = setTimeout(() => {
    detour = undefined;
    next();
  }, longestStep);
  // Several answers may report the end of the session. Each step of its own would lead further back, out of the app.
  const isOnItsWay = detour !== undefined;
  const { href } = location;
  startDetour(0, () => {
    clearTimeout(waitForFirst);
    // In a browser the user may still stay, and a link to the address on show would lead nowhere.
    replaceAddress(href);
    next();
  });
  if (detour && !isOnItsWay) goOnDetour(detour);
}

entryOnShow();
