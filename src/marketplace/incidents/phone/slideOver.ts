import { $ } from '#kit/document/jquery';

const slideTime = 500;

/** Lets an element leave to the side of a swipe and come back from the other one. */
export async function slideOver(element: HTMLElement, steps: 1 | -1): Promise<void> {
  const slide = (from: number, to: number) =>
    element.animate(
      [from, to].map((place) => ({ transform: `translateX(${place * steps}%)` })),
      { duration: matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : slideTime },
    ).finished;
  try {
    await slide(0, -100);
    $(window).scrollTop(0);
    await slide(100, 0);
  } catch {
    // The user has left the screen, which ends the animation.
  }
}
