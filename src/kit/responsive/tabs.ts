/*
 * Switches panes when a link marked as a tab is tapped: the link's target leads to the nearest
 * pane with that id, and the active class then moves among the siblings of both the tab and the
 * pane.
 */
import { nearestTo } from '../document/elements/nearest';
import { onTap } from '../document/gestures/taps';
import './overflowTabs.css';
import './tabs.css';

/**
 * A target counts only if something follows its leading "#", so "#" alone gives undefined.
 */
function paneOf(link: Element): Element | undefined {
  const target = link.getAttribute('data-target') || link.getAttribute('href') || '';
  if (!/^#./.test(target)) return undefined;
  return nearestTo(link, `.tab-pane#${CSS.escape(target.slice(1))}`);
}

function activateAmongSiblings(element: Element): void {
  for (const sibling of element.parentElement?.children ?? []) {
    sibling.classList.toggle('active', sibling === element);
  }
}

/** Shows the pane that a link names, and hides the other panes beside it. */
export function showTab(link: Element): void {
  const pane = paneOf(link);
  // Without a pane the active tab stays as it is.
  if (!pane) return;
  const tab = link.closest('li') ?? link;
  activateAmongSiblings(tab);
  activateAmongSiblings(pane);
  for (const one of tab.parentElement?.querySelectorAll('[role="tab"]') ?? []) {
    one.setAttribute('aria-selected', String(one === link));
  }
}

onTap('[data-toggle="tab"]', (link, event) => {
  event.preventDefault();
  showTab(link);
});
