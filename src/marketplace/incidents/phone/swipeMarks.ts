import { vq } from '#core/root';

declare global {
  interface VqZav {
    /** A swipe back has asked for this page of the list, to go on to its last incident. */
    incidentPrev?: number;
    /** A swipe onwards has asked for this page of the list, to go on to its first incident. */
    incidentNext?: number;
  }
}

export function markSwipe(page: number, isBack: boolean): void {
  vq.zav.incidentPrev = isBack ? page : undefined;
  vq.zav.incidentNext = isBack ? undefined : page;
}

export function clearSwipe(): void {
  vq.zav.incidentPrev = undefined;
  vq.zav.incidentNext = undefined;
}

/**
 * Returns where a swipe has wanted to go on this page. The mark counts for one answer, and not for that
 * of another page: the one that the swipe has asked for may have failed to load.
 */
export function takeSwipe(page: number): 'first' | 'last' | undefined {
  const { incidentPrev, incidentNext } = vq.zav;
  clearSwipe();
  if (incidentPrev === page) return 'last';
  return incidentNext === page ? 'first' : undefined;
}
