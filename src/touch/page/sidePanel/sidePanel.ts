import { closePopup, onceClosed, openPopup } from '../popup/popup';
import './sidePanel.css';

export interface SidePanelSettings {
  /** The panel lies over the page, pushes it aside, or appears where the page moves away. */
  display?: 'overlay' | 'push' | 'reveal';
  /** In a page that reads from right to left, the sides are swapped. */
  position?: 'left' | 'right';
}

/**
 * Shows an element at the side of the page, and a tap beside it closes it. The attributes `data-display` and
 * `data-position` of the element replace missing settings.
 */
export function openSidePanel(element: HTMLElement, settings: SidePanelSettings = {}): void {
  const page = element.parentElement as HTMLElement;
  const display = settings.display || element.dataset.display || 'overlay';
  const position = settings.position || element.dataset.position || 'left';
  element.classList.add('page-panel');
  Object.assign(element.dataset, { display, position, menu: '' });
  openPopup(element, { position: 'side' });
  page.style.setProperty('--panel-width', `${element.offsetWidth}px`);
  Object.assign(page.dataset, { panelDisplay: display, panelPosition: position });
  onceClosed(element, () => {
    delete page.dataset.panelDisplay;
    delete page.dataset.panelPosition;
  });
}

export const closeSidePanel = (element: HTMLElement): void => closePopup(element);
