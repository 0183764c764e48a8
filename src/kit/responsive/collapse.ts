import { nearestTo } from '../document/elements/nearest';
import { onTap } from '../document/gestures/taps';
import { isTextPart } from '../document/markup/controls';
import './collapse.css';

function setExpanded(box: Element, isExpanded: boolean): void {
  box.classList.toggle('in', isExpanded);
  for (const toggle of document.querySelectorAll('[data-toggle="collapse"]')) {
    if (boxOf(toggle) === box) toggle.setAttribute('aria-expanded', String(isExpanded));
  }
}

function boxOf(toggle: Element): Element | undefined {
  const selector = toggle.getAttribute('data-target') || toggle.getAttribute('href');
  if (!selector || selector === '#') return undefined;
  return nearestTo(toggle, selector, (box) => !isTextPart(box));
}

onTap('[data-toggle="collapse"]', (toggle, event) => {
  event.preventDefault();
  const box = boxOf(toggle);
  if (box) setExpanded(box, !box.classList.contains('in'));
});

/**
 * The user has chosen a link, so the open bars around it close and no longer cover the page. Boxes
 * in the page itself stay open.
 */
onTap(':is(nav, .navbar) a:not([data-toggle])', (link) => {
  for (const bar of document.querySelectorAll('.collapse.in')) {
    if (bar.contains(link)) setExpanded(bar, false);
  }
});
