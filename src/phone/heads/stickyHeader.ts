import { $ } from '#kit/document/jquery';
import { isPageCovered } from './pageCover';

const furthestUp = 75;

/** Marks elements while the page is scrolled down. They keep their state while something covers the page. */
export function stickWhenScrolled(selectors: string[]): void {
  let isSticky = false;
  const follow = () => {
    if (isSticky === window.scrollY > furthestUp || isPageCovered()) return;
    isSticky = !isSticky;
    $(selectors.join()).toggleClass('vq-sticky_header', isSticky);
  };
  window.addEventListener('scroll', follow, { passive: true });
}
