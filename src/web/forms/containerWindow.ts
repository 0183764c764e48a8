import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { closeWindow, openWindow } from '#kit/responsive/windows';
import { closeWithPage } from '../windows/closeWithPage';
import './containerWindow.css';

/**
 * Shows a form container in a window above the earlier ones, and returns the function that closes it. Only the
 * container's own buttons close it, since the escape key would lose what the user has typed. It also closes with the
 * page behind it.
 */
export function showContainer(frame: HTMLElement, pageId: string): () => void {
  const overlay = element('div', { id: pageId, class: 'modal web-container-overlay' }, frame);
  const title = frame.querySelector('.formcontainerTitle');
  if (title) {
    title.id = `${pageId}_title`;
    overlay.setAttribute('aria-labelledby', title.id);
  }
  document.body.append(overlay);
  openWindow(overlay);
  closeWithPage(overlay);
  return () => {
    closeWindow(overlay);
    $(overlay).remove();
  };
}
