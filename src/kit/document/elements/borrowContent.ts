import { $ } from '../jquery';

/**
 * Moves elements into a window. The returned function moves them back, if their old parent is still
 * on the page.
 */
export function borrowContent(content: JQuery, container: JQuery): () => void {
  const marker = document.createComment('');
  const { scrollX, scrollY } = window;
  content.first().before(marker);
  container.append(content);
  return () => {
    if (!marker.isConnected) return;
    marker.replaceWith(...container.contents());
    // Without the elements, the page may have become too short to keep its scroll position.
    if ($('body').is('.modal-open')) window.scrollTo(scrollX, scrollY);
  };
}
