import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { isDesigner } from '#kit/layouts/designer';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { uncoverFooterBar } from '../heads/footerBar';
import { modalManager } from './modalManager';

/** The landing page has no dock, and the designer needs the room of the dock. */
const isWithoutDock = () =>
  workspaceMetadata.isCardMasterScreen() || isDesigner(workspaceMetadata.getCurrentWorkspaceId());

function placeDock(isCovered: boolean): void {
  if (!workspaceMetadata.isWidgetCatalogRequired()) return;
  const dock = workspaceMetadata.getAppDock();
  if (isCovered) dock?.hideAppDock?.();
  else if (!isWithoutDock()) dock?.showAppDock?.();
}

/** Adapts the rest of the page to the open windows. */
export function markPage(): void {
  const windows = modalManager.getOpenWindows();
  const isCovered = windows.length > 0;
  const isInUse = windows.some((one) => !one.modalDialog && !one.fullScreenInd);
  partWithId('HEADER_DIV').children().children().toggleClass('vq-al__modalopen-header', isCovered);
  partWithId('FOOTER_DIV')
    .find('[data-item-id="vq-copyrights"]')
    .toggleClass('vq-al__modalopen-footer', isCovered);
  $('body').toggleClass('enable-document-scroll', isInUse);
  placeDock(isCovered);
  if (isCovered) return;
  $('body').removeAttr('style');
  // Scrolling below a window, or a widget in it, has hidden the bar.
  uncoverFooterBar();
}
