import { $ } from '#kit/document/jquery';

type Mark = [selector: string, style: string];

const marks: Mark[] = [
  ['body', 'vq-app-dock__dock-open'],
  ['.vq-app-dock__container', 'vq-app-dock__open'],
  ['.vq-app-dock__content', 'vq-app-dock__content-open'],
  ['.vq-app-dock__overlay', 'vq-app-dock__overlay-show'],
];

/** On a page that scrolls these would lose their places. */
const marksOfTallPage: Mark[] = [
  ['body', 'vq-app-dock__dock-open-body'],
  ['#HEADER_DIV > * > *', 'vq-app-dock__dock-open-header'],
  ['[data-item-id="vq-copyrights"]', 'vq-app-dock__dock-open-footer'],
];

/** Shows the drawer of the dock open or closed. */
export function markOpen(isOpen: boolean): void {
  const isTall = document.documentElement.scrollHeight > window.innerHeight + 1;
  const changed = isOpen && !isTall ? marks : [...marks, ...marksOfTallPage];
  for (const [selector, style] of changed) $(selector).toggleClass(style, isOpen);
  // Only a dock that was open once is animated when it closes.
  if (isOpen) $('.vq-app-dock__container').addClass('vq-app-dock__animate-down');
}
