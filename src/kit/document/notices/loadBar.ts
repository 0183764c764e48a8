import '../../styles/loadBar';
import { element } from '../element';

/** The markup of what moves in the bar. */
export const movingParts = '<div class="sidebar-bar"></div>'.repeat(3);

/** Makes the bar that moves along the top of the page while the user waits. */
export function createLoadBar(
  attributes: Record<string, string>,
  markup = movingParts,
): HTMLElement {
  const bar = element('div', { class: 'sidebar-load-bar', ...attributes });
  bar.innerHTML = markup;
  return bar;
}
