import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { closeWindow, openWindow } from '#kit/responsive/windows';
import { closeWithPage } from '../windows/closeWithPage';
import './containerWindow.css';

/**
 * Shows a form container in a window above the earlier ones, and returns what takes it away. Only the container's
 * own buttons close it, since the escape key would lose what the user has typed. It also goes with the page behind it.
 */
export function showContainer(frame: HTMLElement, pageId: string): () => void {
  const place = element('div', { id: pageId, class: 'modal web-container-place' }, frame);
  const title = frame.querySelector('.formcontainerTitle');
  if (title) {
    title.id = `${pageId}_title`;
    place.setAttribute('aria-labelledby', title.id);
  }
  document.body.append(place);
  openWindow(place);
  closeWithPage(place);
  return () => {
    closeWindow(place);
    $(place).remove();
  };
}
