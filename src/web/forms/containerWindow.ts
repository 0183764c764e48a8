import { leaveContainer } from '#forms/containers/buttons/exitActions';
import { stateOf } from '#forms/containers/openContainers';
import type { FormContainer } from '#forms/contract/container';
import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { isHeldBack } from '#kit/layouts/leaving';
import { closeWindow, openWindow } from '#kit/responsive/windows';
import { closeWithPage } from '../windows/closeWithPage';
import './containerWindow.css';

/**
 * Shows a form container in a window above the earlier ones, and returns the function that closes it. The escape key
 * does not, since it would lose what the user has typed. The back key asks before that, and otherwise does what the cross
 * does, which may have to delete a request. The window also closes with the page behind it.
 */
export function showContainer(
  frame: HTMLElement,
  pageId: string,
  container: FormContainer,
): () => void {
  const overlay = element('div', { id: pageId, class: 'modal web-container-overlay' }, frame);
  const title = frame.querySelector('.formcontainerTitle');
  if (title) {
    title.id = `${pageId}_title`;
    overlay.setAttribute('aria-labelledby', title.id);
  }
  document.body.append(overlay);
  const remove = () => void $(overlay).remove();
  const onBackKey = () => {
    const state = stateOf(container);
    if (state && !isHeldBack(remove, overlay, true)) leaveContainer(state);
  };
  openWindow(overlay, { onBackKey });
  closeWithPage(overlay);
  return () => {
    closeWindow(overlay);
    remove();
  };
}
