import type { Owner } from '#core/components/lifetime';
import { isAtRest } from '#device/display/carouselRest';
import { slideTo } from './carousel';

const slideTime = 5000;

/**
 * Shows the slides in turn until the owner ends. It pauses while the user touches or reads it, and
 * does not move for users who want no motion.
 */
export function cycleSlides(
  owner: Pick<Owner, 'own'>,
  carousel: Element,
  mayMove = () => true,
): void {
  let timer: ReturnType<typeof setInterval> | undefined;
  function advance(): void {
    const isInSight = carousel.getClientRects().length > 0;
    if (isInSight && !isAtRest(carousel) && mayMove()) slideTo(carousel, 'next');
  }
  function restart(): void {
    clearInterval(timer);
    timer = setInterval(advance, slideTime);
  }
  restart();
  carousel.addEventListener('slid', restart);
  owner.own(() => {
    clearInterval(timer);
    carousel.removeEventListener('slid', restart);
  });
}
