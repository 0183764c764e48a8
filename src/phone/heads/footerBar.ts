import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { isFooterBarShown } from '#kit/layouts/footerBar';
import { isPageCovered } from './pageCover';

let isScrollingFollowed = false;
/** Whether the bar was shown when nothing lay over the page. */
let wasShown = true;

/** Shows the bar of the footer, or moves it below the edge of the screen. */
export function placeFooterBar(): void {
  const isCovered = isPageCovered();
  const isShown = isFooterBarShown({
    isCovered,
    scrolled: window.scrollY,
    contentHeight: partWithId('CONTENT_DIV').height() ?? 0,
    windowHeight: window.innerHeight,
  });
  if (!isCovered) wasShown = isShown;
  toggleFooterBar(isShown);
}

/** Without scrolling that brings the bar back, it has to stand where it stood before something covered the page. */
export function uncoverFooterBar(): void {
  if (isScrollingFollowed) placeFooterBar();
  else toggleFooterBar(wasShown);
}

/** What sticks above the bar reads its height from `--foot-bar`. */
function toggleFooterBar(isShown: boolean): void {
  const bar = $('[data-item-toggle="vq-show-hide-footer"]');
  bar.css('margin-bottom', isShown ? '0px' : '-40px');
  const height = isShown && bar.length > 0 ? 'var(--foot-height)' : '0px';
  document.documentElement.style.setProperty('--foot-bar', height);
}

export function followScrolling(): void {
  isScrollingFollowed = true;
  window.addEventListener('scroll', placeFooterBar, { passive: true });
}
