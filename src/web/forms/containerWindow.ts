import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { closeWindow, openWindow } from '#kit/responsive/windows';
import { closeWithPage } from '../windows/closeWithPage';
import './containerWindow.css';

/**
 * Shows a form container in a window above the earlier ones, and returns the function that closes it. The escape key
 * does not, since it would lose what the user has typed. The window also closes with the page behind it.
 */
export function showContainer(
  frame: HTMLElement,
  pageId: string,
  onBackKey: () => void,
): () => void {
  const overlay = element('div', { id: pageId, class: 'modal web-container-overlay' }, frame);
  const title = frame.querySelector('.formcontainerTitle');
  if (title) {
    title.id = `${pageId}_title`;
    overlay.setAttribute('aria-labelledby', title.id);
  }
  document.body.append(overlay);
  openWindow(overlay, { onBackKey });
  closeWithPage(overlay);
  return () => {
    closeWindow(overlay);
    $(overlay).remove();
  };
}
