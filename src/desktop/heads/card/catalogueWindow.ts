import { frameworkText } from '#core/texts/frameworkText';
import { DockedIcons } from '../../catalogue/dockedIcons';
import { animate } from '../../toolkit/effects/animate';
import { FrameworkWindow } from '../../windows/frameworkWindow';

const isOver = (element: Element, { clientX, clientY }: MouseEvent): boolean => {
  const { left, right, top, bottom } = element.getBoundingClientRect();
  return clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;
};

/** Makes the catalogue with the closed widgets. It opens above a banner, and closes at the next click elsewhere. */
export function createCatalogueWindow(banner: HTMLElement): FrameworkWindow {
  const icons = new DockedIcons({
    id: 'widgetCatalogContainer',
    cls: 'widgetcatlContainer',
    layout: 'table',
    layoutConfig: { columns: 100 },
    autoScroll: true,
  });
  const window = new FrameworkWindow({
    id: 'footerWin',
    cls: 'footerWin',
    width: 700,
    header: false,
    modal: true,
    hideOnClose: true,
    items: icons,
  });
  // The catalogue has no close tool, but this lets Escape close it.
  window.closable = true;
  window.on('show', () => {
    window.element.ariaLabel = frameworkText('LBL_CLOSED_APPS', 'Closed apps');
    window.placeAt(banner, 'b-t');
    animate(window.element, 'slideIn', { duration: 0.5 });
  });
  // The modal window gets all clicks, also those beside it. One over the banner is the click that has opened it.
  window.listen(document.body, 'click', (event) => {
    if (!banner.contains(event.target as Node) && !isOver(banner, event)) window.hide();
  });
  return window;
}
