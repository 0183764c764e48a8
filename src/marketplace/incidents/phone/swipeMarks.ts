import { vq } from '#core/root';

declare global {
  interface VqZav {
    /** The page that a swipe back has requested, to show its last incident. */
    incidentPrev?: number;
    /** The page that a swipe forward has requested, to show its first incident. */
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
 * Returns which incident of this page a swipe has asked for. The mark is cleared after any answer, since the page
 * that the swipe has requested may have failed to load.
 */
export function takeSwipe(page: number): 'first' | 'last' | undefined {
  const { incidentPrev, incidentNext } = vq.zav;
  clearSwipe();
  if (incidentPrev === page) return 'last';
  return incidentNext === page ? 'first' : undefined;
}
