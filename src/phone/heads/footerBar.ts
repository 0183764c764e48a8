import { $ } from '#kit/document/jquery';
import { isFooterBarShown } from '#kit/layouts/footerBar';
import { isPageCovered } from './pageCover';

/** Shows the bar of the footer, or moves it below the edge of the screen. */
export function placeFooterBar(): void {
  const isShown = isFooterBarShown({
    isCovered: isPageCovered(),
    scrolled: window.scrollY,
    contentHeight: $('#CONTENT_DIV').height() ?? 0,
    windowHeight: window.innerHeight,
  });
  $('[data-item-toggle="vq-show-hide-footer"]').css('margin-bottom', isShown ? '0px' : '-40px');
}

export function followScrolling(): void {
  window.addEventListener('scroll', placeFooterBar, { passive: true });
}
