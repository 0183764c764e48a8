import { watchForPress } from '#core/events/presses';
import { leaving } from '#core/leaving/leaving';
import { ownGlobal } from '#core/values/ownGlobal';
import { entryOnShow, latestEntry, replaceAddress } from './historyEntries';
import { type HistoryStep, StepRules } from './stepRules';

/** Returns whether the user has to stay where they are. */
type Holder = (step: HistoryStep) => boolean;

const holders: Holder[] = [];

/** Has a function decide on each step before the app follows it. With `isFirst`, it is asked before those so far. */
export function holdSteps(holder: Holder, isFirst = false): void {
  if (isFirst) holders.unshift(holder);
  else holders.push(holder);
}

let tellReturn = (): void => {};

/** Has a function run when the browser is back at the screen on show. */
export function followReturns(given: () => void): void {
  tellReturn = given;
}

/** Where the user has scrolled to. The browser scrolls to where they have been in another entry. */
let scrolledTo: [number, number];

const rules = new StepRules({
  mustStay(step) {
    scrolledTo = [scrollX, scrollY];
    return holders.some((holds) => holds(step));
  },
  go: (steps) => history.go(steps),
  tellReturn: () => tellReturn(),
});

/** Returns whether the user was asked about their latest step, and has taken it after all. */
export const hasAgreedToStep = (): boolean => rules.isAgreed;

/** Goes back for the app itself. Only a step of the user's closes windows, and asks about forms. */
export const stepBack = (): void => rules.go(-1);

/**
 * Returns whether the app may add an entry, since the user has pressed something after their latest step. Before the first
 * one, a later press will do.
 */
export let mayAddEntry = (): boolean => true;

/** True while the user's step back leads out of the page, for which it has to pass the first entry. */
let isLeaving = false;

export const isLeavingForUser = (): boolean => isLeaving;

function leavePage(address: string): void {
  // The user may have chosen another layout since the spare entry was added.
  replaceAddress(address);
  isLeaving = true;
  history.back();
  // The user may want to stay, or there may be no other page.
  setTimeout(() => {
    isLeaving = false;
  }, 1000);
}

/** The addresses between which the browser has just gone without the app. It reports that later. */
const passed = new Set<string>();

addEventListener(
  'popstate',
  (event) => {
    const before = latestEntry();
    const now = entryOnShow();
    // The user may stay, so a question about the step must not add an entry in the place of the one they left.
    if (!now.isNew && now.number !== before.number) mayAddEntry = watchForPress();
    const outcome = rules.arrive(before, now);
    if (outcome === 'follow') {
      passed.clear();
      return;
    }
    event.stopImmediatePropagation();
    passed.add(before.address).add(now.address);
    if (outcome === 'stay') requestAnimationFrame(() => scrollTo(...scrolledTo));
    else leavePage(before.address);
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

// A quick next press may lead out of the page. If the user then stays, the browser has dropped the step before.
addEventListener('beforeunload', () => {
  setTimeout(() => rules.goOnDetour(entryOnShow()));
});

/** In milliseconds. A cheap phone may take its time for a step. */
const longestStep = 5000;

/** Ends the wait for the step to the first entry. */
let waitForFirst: ReturnType<typeof setTimeout> | undefined;

/**
 * Each entry that the page has added would lead to the landing page once more, so that takes the place of the first one.
 * If the browser has dropped that by now, it wouldn't move.
 */
leaving.toFirstEntry = (next) => {
  const entry = entryOnShow();
  const { index = Number.POSITIVE_INFINITY } = ownGlobal('navigation')?.currentEntry ?? {};
  if (index < entry.number) {
    next();
    return;
  }
  clearTimeout(waitForFirst);
  const leave = () => {
    clearTimeout(waitForFirst);
    rules.detour = undefined;
    // In a browser the user may still stay, and a link to the address on show would lead nowhere.
    replaceAddress(entry.address);
    next();
  };
  waitForFirst = setTimeout(leave, longestStep);
  scrolledTo = [scrollX, scrollY];
  // Several answers may report the end of the session. Each step of its own would lead further back, out of the app.
  const isOnItsWay = rules.detour !== undefined;
  rules.detour = { number: 0, whenThere: leave };
  if (!isOnItsWay) rules.goOnDetour(entry);
};

entryOnShow();
