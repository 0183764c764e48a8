import { $ } from '#kit/document/jquery';
import { partWithId } from '#kit/document/partWithId';
import { isFooterBarShown } from '#kit/layouts/footerBar';
import { isPageCovered } from './pageCover';

/**
 * Shows the bar of the footer, or moves it below the edge of the screen. What sticks above the bar reads its height
 * from `--foot-bar`.
 */
export function placeFooterBar(): void {
  const isShown = isFooterBarShown({
    isCovered: isPageCovered(),
    scrolled: window.scrollY,
    contentHeight: partWithId('CONTENT_DIV').height() ?? 0,
    windowHeight: window.innerHeight,
  });
  const bar = $('[data-item-toggle="vq-show-hide-footer"]');
  bar.css('margin-bottom', isShown ? '0px' : '-40px');
  const height = isShown && bar.length > 0 ? 'var(--foot-height)' : '0px';
  document.documentElement.style.setProperty('--foot-bar', height);
}

export function followScrolling(): void {
  window.addEventListener('scroll', placeFooterBar, { passive: true });
}
