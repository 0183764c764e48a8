/*
 * Draws a scrollable strip of the named workspaces into a given parent. Once the template is
 * ready, the strip is appended, the current workspace is marked, and taps and scrolling are
 * connected.
 */
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { namedWorkspaces } from '#kit/layouts/namedWorkspaces';
import { drawTemplate } from '#kit/views/drawTemplate';
import { scroll } from '../../page/scroller/scroller';
import { utility } from '../../page/utility';
import { switchWorkspace } from '../heads/controls';
import { showWorkspaceName } from '../heads/workspaceName';
import './workspaceStrip.css';

/** Lists the workspaces side by side. A tap opens one, unless it is the end of a swipe. */
export function drawWorkspaceStrip(parent: string): void {
  drawTemplate('al-tabletop-footer.vqtpl', { WORKSPACES: namedWorkspaces() }, (markup) => {
    const strip = $(markup).appendTo(parent);
    // Without an argument this repeats the workspace shown last. It follows the append because the
    // new entries must be on the page to be marked.
    showWorkspaceName();
    listen(pageOwner, strip, 'click', '.iconblock', (tap) => {
      if (strip.hasClass('preventClickOnScroll')) return;
      switchWorkspace(tap.currentTarget.dataset.itemId);
      utility.closeHeaderPopup();
    });
    const settings = { scrollX: true, scrollbars: false, preventBeforeScroll: true };
    scroll('table_top_Footer_Continer', 'add', settings);
  });
}
