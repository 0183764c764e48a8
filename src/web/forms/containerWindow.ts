import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { leave } from '#kit/layouts/leaving';
import { closeWindow, openWindow } from '#kit/responsive/windows';
import { closeWithPage } from '../windows/closeWithPage';
import './containerWindow.css';

/**
 * Shows a form container in a window above the earlier ones, and returns the function that closes it. The escape key
 * does not, since it would lose what the user has typed. The back key asks before that. The window also closes with
 * the page behind it.
 */
export function showContainer(frame: HTMLElement, pageId: string): () => void {
  const overlay = element('div', { id: pageId, class: 'modal web-container-overlay' }, frame);
  const title = frame.querySelector('.formcontainerTitle');
  if (title) {
    title.id = `${pageId}_title`;
    overlay.setAttribute('aria-labelledby', title.id);
  }
  document.body.append(overlay);
  const remove = () => void $(overlay).remove();
  openWindow(overlay, { onBackKey: () => leave(remove, overlay, true) });
  closeWithPage(overlay);
  return () => {
    closeWindow(overlay);
    remove();
  };
}
