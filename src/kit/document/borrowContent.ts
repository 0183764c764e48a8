import { $ } from './jquery';

/** Moves elements into a window. The answer puts them back, if their place is still on the page. */
export function borrowContent(content: JQuery, container: JQuery): () => void {
  const place = document.createComment('');
  const { scrollX, scrollY } = window;
  content.first().before(place);
  container.append(content);
  return () => {
    if (!place.isConnected) return;
    place.replaceWith(...container.contents());
    // Without the elements the page may have been too short to stay where it was.
    if ($('body').is('.modal-open')) window.scrollTo(scrollX, scrollY);
  };
}
