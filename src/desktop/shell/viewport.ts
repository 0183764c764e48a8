import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { tellStartFailure } from '#device/startUp/startFailure';
import { listen } from '#kit/document/listen';
import { loadCleaner } from '#kit/document/markup/cleaner';
import { prepareNotice } from '#kit/document/notices/noticeIn';
import { applyTextSettings } from '#kit/document/page/textSettings';
import { loadPlacing } from '#kit/responsive/placing';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { preferences } from '#metadata/preferences/preferences';
import { dockController } from '#workspace/dock/dockController';
import { WSManager } from '#workspace/managers/workspaceManager';
import { getContainerResizeHeight } from '#workspace/utilities/screenSizes';
import type { Container, Item } from '../toolkit/base/container';
import { holdComponent } from './holdComponent';
import { pageRegions } from './pageRegions';
import { openSavedWorkspace } from './savedWorkspace';

declare global {
  interface VqLib {
    Viewport: typeof DesktopViewport;
  }
}

// Business code sets this flag when one of its own fields gets the focus.
globalThis.FormFieldFocused = false;

function fill(region: Container, content?: unknown): void {
  if (!content) return;
  region.add(content as Item);
  region.doLayout();
}

/**
 * Stores the heights from which the framework calculates how high a workspace may be. It subtracts a fixed height for
 * some layouts, so the height of the header also has the difference to the real one.
 */
function noteHeights(tabs: Container, footer: Container): void {
  preferences.setWorkspaceFooterHeight(footer.getHeight());
  preferences.setWorkspaceHeaderHeight(0);
  const excess = getContainerResizeHeight() - tabs.contentElement.clientHeight;
  preferences.setWorkspaceHeaderHeight(excess);
}

/** The user chooses how high the rows of grids are. */
function showRowHeights(): void {
  const { style } = document.body;
  style.setProperty('--grid-head', `${preferences.getGridHeaderHeight()}px`);
  style.setProperty('--grid-row', `${preferences.getGridCellHeight()}px`);
}

/** Draws the whole screen: the workspaces, and the header and footer of the application layout. */
export class DesktopViewport extends Component {
  declare wsManager: WSManager;

  override initialize(): void {
    applyTextSettings();
    void prepareNotice();
    // These libraries clean content and place menus, which is needed at once.
    Promise.all([loadCleaner(), loadPlacing()])
      .then(this.whileAlive(() => this.draw()))
      .catch(tellStartFailure);
  }

  private draw(): void {
    listen(this, document.body, 'contextmenu', (event) => event.preventDefault());
    showRowHeights();
    const page = VLCR.createInstance(pageRegions, {});
    if (!page) return;
    holdComponent(this, page);
    const { header, workspaces, footer } = page.regions;
    this.wsManager = new WSManager({ elem: workspaces, config: applicationLayout });
    // The dock has an entry for each tab, so the tabs have to exist first.
    if (applicationLayout.isVarnelDockRequired()) dockController.initializeVarnelDock();
    fill(header, applicationLayout.getHeaderComponent());
    fill(footer, applicationLayout.getFooterComponent());
    const tabs = this.wsManager.getContainer()?.getItem?.(0) as Container | undefined;
    // Set before the first workspace opens, since its screens read the height at once.
    tabs?.on('afterrender', () => {
      noteHeights(tabs, footer);
      // Each workspace shows the footer when it opens. The landing page has none.
      footer.hide();
    });
    // The header and the footer have to exist, since some mark the open workspace.
    openSavedWorkspace(tabs);
    fill(workspaces, tabs);
  }
}

VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, DesktopViewport);
vq.lib.Viewport = DesktopViewport;
