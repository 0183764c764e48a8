/*
 * Draws the landing page into a given element and opens the workspace whose card is clicked. The
 * constructor puts an empty page in place, sets the header, hides the dock and requests the
 * template. The markup fills that page once it arrives, and a click then writes the title, sets
 * the hash and changes the header's look.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { workspaceDisplayName } from '#kit/layouts/workspaceName';
import { drawTemplate } from '#kit/views/drawTemplate';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LandingPageConfig } from '#workspace/contract/viewport';
import { writeWorkspaceTitle } from '../currentWorkspace';
import { markHeader, showHomePage } from './cardPage';

declare global {
  interface VqLib {
    cardmaster: typeof CardMaster;
  }
}

/** Draws the landing page: a card for each workspace. */
export class CardMaster {
  private readonly page = document.createElement('div');

  constructor({ elem, wsArr }: LandingPageConfig) {
    $(elem).append(this.page);
    showHomePage();
    workspaceMetadata.getAppDock()?.hideAppDock?.();
    // The labels are written into the caller's own objects. The array copied for the template
    // below is shallow and holds these same objects.
    for (const workspace of wsArr) {
      workspace.ITEM_LABEL = workspaceDisplayName(
        workspace.WORKSPACE_ID,
        workspace.WORKSPACE_DISPLAY_NM,
      );
    }
    drawTemplate('cardmaster.vqtpl', [...wsArr], (markup) => this.applyTemplate(markup));
  }

  /** If the user has already left, this fills an element that is no longer on the page. */
  applyTemplate(markup: string): void {
    $(this.page).html(markup);
    listen(pageOwner, this.page, 'click', '[data-itemid="workspace"]', ({ currentTarget }) => {
      const label = $(currentTarget).find('[data-itemtype="workspaceid"]');
      this.openWorkspace(label.attr('data-itemid') ?? '');
    });
  }

  private openWorkspace(workspaceId: string): void {
    writeWorkspaceTitle(workspaceId);
    vq.HashManager?.setHash({ WORKSPACE_ID: workspaceId });
    // The header may get this call again from WORKSPACE_CHANGE. Repeating it changes nothing,
    // because the classes are set by a flag and not flipped.
    markHeader(false);
  }
}

VLCR.registerCmp({ COMPONENT: 'CARDMASTER', APPLICATION_FW: 'JQTBS' }, CardMaster);
vq.lib.cardmaster = CardMaster;
