/*
 * Draws the common header and puts a strip of tabs behind its parent element. Opening a tab runs
 * activateWorkspace, which brings the content into the tab's panel and writes the workspace to the
 * address. In the other direction, an updated address or the logo marks a tab through markTab.
 */
import { CommManager } from '#core/bus/commManager';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { isDesigner } from '#kit/layouts/designer';
import { namedWorkspaces } from '#kit/layouts/namedWorkspaces';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { Header } from '../header';
import { workspaceInAddress } from '../workspaceInAddress';

const prefix = 'workspace_';

/** A header with a strip of tabs below it, one for each workspace. */
export class TabHeader extends Header {
  private readonly strip = $('<div data-item-id="applicationTabLayoutContainer">');

  protected get layout(): string {
    return 'tab';
  }

  override getHeaderDOM(): void {
    super.getHeaderDOM();
    this.strip.insertAfter(this.parentElem);
    const Tabs = VLCR.getCmp({ COMP_TYPE: 'LAYOUT', LAYOUT_TYPE: 'TAB' });
    // Without a registered tab component the strip stays empty, and no handler for the address is
    // registered.
    if (!Tabs) return;
    // Counts from 0 in the unfiltered list: 1 picks the second workspace. A number beyond the end
    // gives no default tab.
    const { activeTab = 0 }: { activeTab?: number } = this.customJSON.getWorkSpaceLayoutConfig();
    const workspaces = namedWorkspaces();
    const additionalTab = systemPreferences.getDesignVarnelInd() === 'Y';
    new Tabs({
      parent_elem: this.strip[0],
      defaultActiveTab: workspaces[activeTab]?.WORKSPACE_ID,
      defaultItemId: vq.HashManager?.getHashData().WORKSPACE_ID,
      activationHandler: this.activateWorkspace,
      implementationSubstring: prefix,
      presentation: 1,
      itemList: workspaces
        // The additional tab is the designer's own.
        .filter(({ WORKSPACE_ID }) => !additionalTab || !isDesigner(WORKSPACE_ID))
        .map(({ WORKSPACE_ID, WORKSPACE_DISPLAY_NM = '' }) => ({
          ITEM_ID: WORKSPACE_ID,
          ITEM_LABEL: WORKSPACE_DISPLAY_NM,
        })),
      additionalTab,
      parentScope: this,
    });
    // A link or the back key may also open a workspace.
    CommManager.registerHandler('hashupdated', 'vq.applnlayout.tab', this, () =>
      this.markTab(workspaceInAddress()),
    );
  }

  /** Is called with the tabs as `this`. The application container opens embedded pages. */
  activateWorkspace(workspaceId: string, contentItemId: string): void {
    workspaceMetadata.getAppDock()?.showAppDock?.();
    const panel = $(`[data-item-id="${contentItemId}"]`);
    // Appending moves the one content element out of the previous panel; the check leaves it alone
    // if it is already here.
    if (panel.find('#CONTENT_DIV').length === 0) panel.append(partWithId('CONTENT_DIV'));
    // A tab opened because of the address finds its workspace there already and doesn't set it
    // again.
    if (workspaceId !== workspaceInAddress()) {
      vq.HashManager?.setHash({ WORKSPACE_ID: workspaceId });
    }
  }

  protected override showTitle(): void {
    vq.updateWorkspaceTitle();
    super.showTitle();
  }

  protected override showHome(): void {
    super.showHome();
    // Without workspaces the id is undefined, which matches no tab and so clears the marks.
    this.markTab(workspaceMetadata.getWorkspaces()[0]?.WORKSPACE_ID);
  }

  private markTab(workspaceId?: string | null): void {
    // The prefix ends in an underscore and another follows, so ORDERS_WS gives
    // "workspace__ORDERS_WS_TabStrip".
    const itemId = `${prefix}_${workspaceId}_TabStrip`;
    for (const tab of this.strip.find('[data-item="tab-strip"]')) {
      tab.classList.toggle('active', tab.dataset.itemId === itemId);
    }
    // Tabs without room are in a drop-down.
    for (const box of this.strip.find('li.dropdown')) {
      // Must come after the loop above, since it looks for the class set there. Only elements
      // inside the box count, not its own class.
      box.classList.toggle('active', box.querySelector('.active') !== null);
    }
  }
}
