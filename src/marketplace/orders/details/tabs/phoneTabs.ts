import type { Owner } from '#core/components/lifetime';
import { partWithId } from '#kit/document/elements/partWithId';
import { isFromEdge, type SwipeStart } from '#kit/document/gestures/gestures';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { isRightToLeft } from '#kit/layouts/direction';
import { slideTo } from '#kit/responsive/carousel';
import './phoneTabs.css';

/** In pixels. When the page is scrolled further than this, the strip of tabs replaces the page's head. */
const pinnedFrom = 100;
/** In pixels. The height of the pinned strip, which a pane must stay clear of. */
const slideTop = 50;

const head = () => partWithId('HEADER_DIV');

/** Pins the strip while the page is scrolled down. The head comes back when the drawing ends. */
function pinStrip(drawing: Owner, strip: JQuery): void {
  const follow = () => {
    const isPinned = window.scrollY >= pinnedFrom;
    head().toggleClass('header_hide', isPinned);
    strip.toggleClass('navbar-fixed-top', isPinned);
    if (isPinned) strip.addClass('ordersTop');
  };
  listen(drawing, window, 'scroll', follow);
  drawing.own(() => head().removeClass('header_hide'));
  follow();
}

function showPane(carousel: Element, strip: JQuery, index: number): void {
  for (const [position, tab] of strip.children('li').get().entries()) {
    tab.classList.toggle('active', position === index);
    tab.querySelector('[role="tab"]')?.setAttribute('aria-selected', String(position === index));
  }
  if (!head().hasClass('header_hide')) return;
  scrollBy({ top: carousel.getBoundingClientRect().top - slideTop });
}

/** Lets the user also swipe between the panes of a screen's tabs. */
export function joinTabs(drawing: Owner, screen: HTMLElement): void {
  const strip = $(screen).find('.orders_tab ul').first();
  const panes = $(screen).find('.tab-content').first().addClass('carousel-inner');
  const carousel = panes.wrap('<div class="carousel">').parent()[0];
  if (!carousel) return;
  panes
    .children()
    .removeClass('tab-pane fade active in')
    .addClass('item')
    .first()
    .addClass('active');
  const links = strip.find('[data-toggle="tab"]').get();
  let current = 0;
  // Only panes with a tab can be opened, and the last one doesn't lead back to the first.
  const turnTo = (index: number) => {
    if (links[index]) slideTo(carousel, index);
  };
  carousel.addEventListener('slid', ({ detail }) => {
    current = detail;
    showPane(carousel, strip, detail);
  });
  listen(drawing, strip, 'click', '[data-toggle="tab"]', ({ currentTarget }) =>
    turnTo(links.indexOf(currentTarget)),
  );
  const turnBy =
    (steps: number) =>
    ({ detail }: CustomEvent<SwipeStart>) => {
      if (!isFromEdge(detail)) turnTo(current + steps);
    };
  const forwards = isRightToLeft() ? -1 : 1;
  carousel.addEventListener('swipeleft', turnBy(forwards));
  carousel.addEventListener('swiperight', turnBy(-forwards));
  pinStrip(drawing, strip);
}
