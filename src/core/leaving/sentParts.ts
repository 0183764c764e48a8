import { watchForPress } from '../events/presses';
import { VQLOADMASKMANAGER } from '../masks/loadMaskManager';
import { tellLostAnswer } from '../server/lostAnswer';

/** In milliseconds. After that, the user may leave without the answer. */
export const longestWait = 30_000;

const lateListeners = new Set<() => void>();

/** Runs the listener when the user may leave without an answer. The returned function removes it. */
export function onLateAnswer(listener: () => void): () => void {
  lateListeners.add(listener);
  return () => void lateListeners.delete(listener);
}

/** A change that the user has sent, and whose answer is still to come. */
interface Sending {
  /** The parts of the page from which it was sent. */
  parts: Element[];
  since: number;
  /** Set once the user has left without the answer. It tells whether they have pressed something since. */
  hasGoneOn?: () => boolean;
}

const sendings = new Set<Sending>();

/** Call the returned function at the end of the request. */
export function noteSending(parts: Element[]): () => void {
  const sending = { parts, since: Date.now() };
  sendings.add(sending);
  const timer = setTimeout(() => {
    for (const listener of lateListeners) listener();
    VQLOADMASKMANAGER.endAllWaits();
  }, longestWait);
  return () => {
    clearTimeout(timer);
    sendings.delete(sending);
  };
}

const sentFrom = (part: Element | null): Sending[] =>
  [...sendings].filter(({ parts }) =>
    parts.some((one) => part?.contains(one) || one.contains(part)),
  );

/**
 * Returns whether the user has sent a change from a part of the page, and has no answer yet. Once they have left without
 * it, only that step still counts: the next one asks before something is lost.
 */
export const isBeingSent = (part: Element | null = document.documentElement): boolean =>
  sentFrom(part).some(({ hasGoneOn }) => !hasGoneOn?.());

/**
 * Keeps a part of the page open for the answer to a change that the user has sent from there, since they could send it
 * again. After a long wait they may go, and read that it may have gone through. Returns whether the part stays.
 */
export function holdForAnswer(part: Element | null = document.documentElement): boolean {
  const awaited = sentFrom(part).filter(({ hasGoneOn }) => !hasGoneOn);
  if (awaited.length === 0) return false;
  if (awaited.some(({ since }) => Date.now() - since < longestWait)) return true;
  for (const sending of awaited) sending.hasGoneOn = watchForPress();
  tellLostAnswer();
  return false;
}
