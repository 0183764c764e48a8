import { $ } from '#kit/document/jquery';

type Mark = [selector: string, style: string];

const marks: Mark[] = [
  ['body', 'vq-app-dock__dock-open'],
  ['.vq-app-dock__container', 'vq-app-dock__open'],
  ['.vq-app-dock__content', 'vq-app-dock__content-open'],
  ['.vq-app-dock__overlay', 'vq-app-dock__overlay-show'],
];

/** On a page that scrolls, these styles would move the header and the footer. */
const marksOfTallPage: Mark[] = [
  ['body', 'vq-app-dock__dock-open-body'],
  ['#HEADER_DIV > * > *', 'vq-app-dock__dock-open-header'],
  ['[data-item-id="vq-copyrights"]', 'vq-app-dock__dock-open-footer'],
];

/** Shows the dock's drawer as open or closed. */
export function markOpen(isOpen: boolean): void {
  const isTall = document.documentElement.scrollHeight > window.innerHeight + 1;
  const changed = isOpen && !isTall ? marks : [...marks, ...marksOfTallPage];
  for (const [selector, style] of changed) $(selector).toggleClass(style, isOpen);
  // A dock that has never been open must not be animated as if it closed.
  if (isOpen) $('.vq-app-dock__container').addClass('vq-app-dock__animate-down');
}
