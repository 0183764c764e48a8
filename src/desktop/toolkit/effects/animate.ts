import { isMirrored } from '../base/isMirrored';
export type Effect = 'slideIn' | 'slideOut' | 'fadeIn' | 'fadeOut' | 'ghost';

export interface EffectSettings {
  /** In seconds. */
  duration?: number;
  easing?: string;
  /** The side to which or from which the element moves, such as "t" or "br". Left is the start. */
  anchor?: string;
  /** If true, the element leaves the page at the end. */
  remove?: boolean;
  callback?(): unknown;
  scope?: unknown;
}

const usualDuration = 0.35;

/** A sliding element only shows on one side of its edge. The margin leaves room for its shadow. */
const margin = '-32px';

const running = new WeakMap<Element, () => void>();

/** Returns the way from where the element stands to a side, as parts of its own size. */
function wayTo(anchor: string, element: HTMLElement): { across: number; down: number } {
  const toEnd = isMirrored(element) ? -1 : 1;
  const step = (end: string, start: string) =>
    Number(anchor.includes(end)) - Number(anchor.includes(start));
  return { across: step('r', 'l') * toEnd, down: step('b', 't') };
}

/** Returns the keyframes of an effect, in the direction into sight. */
function framesOf(effect: Effect, element: HTMLElement, anchor: string): Keyframe[] {
  if (effect === 'fadeIn' || effect === 'fadeOut') return [{ opacity: 0 }, { opacity: 1 }];
  const { across, down } = wayTo(anchor, element);
  const transform = `translate(${across * 100}%, ${down * 100}%)`;
  if (effect === 'ghost') return [{ opacity: 0, transform }, { opacity: 1 }];
  const cut = (isCut: boolean) => (isCut ? '100%' : margin);
  const clipPath = `inset(${cut(down < 0)} ${cut(across > 0)} ${cut(down > 0)} ${cut(across < 0)})`;
  return [{ clipPath, transform }, { clipPath: `inset(${margin})` }];
}

/**
 * Moves an element into sight or out of it. An element that has gone stays on the page unseen and keeps its room. The
 * callback runs once, unless the element has left the page with its component. A new effect completes the last one.
 */
export function animate(element: HTMLElement, effect: Effect, settings: EffectSettings = {}): void {
  const { duration = usualDuration, easing = 'easeOut', anchor = 'b', remove } = settings;
  const comes = effect === 'slideIn' || effect === 'fadeIn';
  running.get(element)?.();
  element.classList.remove('vq-unseen');
  const frames = framesOf(effect, element, anchor);
  const animation = element.animate(comes ? frames : frames.reverse(), {
    duration: duration * 1000,
    easing: easing.replace(/[A-Z]/, (letter) => `-${letter.toLowerCase()}`),
  });

  function complete(): void {
    if (running.get(element) !== complete) return;
    running.delete(element);
    animation.cancel();
    if (!element.isConnected) return;
    element.classList.toggle('vq-unseen', !comes);
    if (remove) element.remove();
    settings.callback?.call(settings.scope);
  }
  running.set(element, complete);
  animation.onfinish = complete;
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) complete();
}
