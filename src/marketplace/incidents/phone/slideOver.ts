import { $ } from '#kit/document/jquery';

const slideTime = 500;

/**
 * Slides the content of an element off in the direction of a swipe, and in again from the other side. The element
 * itself stays, so that it also notices a swipe during the animation.
 */
export async function slideOver(host: HTMLElement, steps: 1 | -1): Promise<void> {
  const content = host.firstElementChild;
  if (!content) return;
  const duration = matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : slideTime;
  const slide = (from: number, to: number) => {
    const moves = [from, to].map((way) => ({ transform: `translateX(${way * steps}%)` }));
    return content.animate(moves, { duration }).finished;
  };
  for (const earlier of content.getAnimations()) earlier.cancel();
  try {
    await slide(0, -100);
    $(window).scrollTop(0);
    await slide(100, 0);
  } catch {
    // The next swipe has begun, or the user has left the screen.
  }
}
