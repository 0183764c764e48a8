import { $ } from '#kit/document/jquery';
import type { ListRenderDataReady } from './renderState';
import { closeNeedlessDetails } from './rowDetails';
import './tableWidth.css';

const scrollStep = 2;
const scrollPause = 10;

/**
 * Shows on which sides a table continues beyond its frame. The table scrolls while the pointer
 * rests on one of the marks.
 */
export function watchWidth(state: ListRenderDataReady, frame: HTMLElement): () => void {
  const [table] = $(frame).children('table');
  const arrows = $(frame).nextAll('.vq-pan');
  if (!table) return () => {};

  let timer = 0;
  const stopScrolling = () => {
    clearInterval(timer);
    arrows.removeClass('active');
  };

  const [left, right] = [arrows.filter('.vq_panLeft'), arrows.filter('.vq_panRight')];
  const hiddenWidths = () => {
    const [visible, whole] = [frame.getBoundingClientRect(), table.getBoundingClientRect()];
    return { before: visible.left - whole.left, after: whole.right - visible.right };
  };

  const showArrows = () => {
    const { before, after } = hiddenWidths();
    left.toggleClass('hidden', before <= 1);
    right.toggleClass('hidden', after <= 1);
    // The browser does not tell when the pointer leaves a mark that is hidden.
    if (arrows.is('.active.hidden')) stopScrolling();
  };

  /** Wider values must not push the last column away from a user who has scrolled to it. */
  const keepEnd = () => {
    const isAtEnd = right.is('.hidden') && !left.is('.hidden');
    if (isAtEnd) frame.scrollBy(hiddenWidths().after, 0);
  };

  arrows
    .on('mouseenter', ({ currentTarget }) => {
      stopScrolling();
      currentTarget.classList.add('active');
      const step = scrollStep * Number(currentTarget.dataset.scrollModifier);
      timer = window.setInterval(() => frame.scrollBy(step, 0), scrollPause);
    })
    .on('mouseleave', stopScrolling);
  frame.addEventListener('scroll', showArrows, { passive: true });

  // Opened rows may add a scroll bar, and the smaller width must not close them again.
  let width = innerWidth;
  const check = () => {
    keepEnd();
    showArrows();
    if (innerWidth === width) return;
    width = innerWidth;
    closeNeedlessDetails(state);
    state.groups.closeAll();
  };
  // The check changes sizes, so it must not run inside the observer's callback.
  const observer = new ResizeObserver(() => requestAnimationFrame(check));
  observer.observe(frame);
  observer.observe(table);
  return () => {
    stopScrolling();
    observer.disconnect();
  };
}
