/*
 * Tests the functions that fill the dock and a page's own catalogue, called through `vq.jsutil`,
 * where the import puts them. Each test starts with tabs for DESK and NOTICES and with metadata in
 * which DESK has one closed widget, BIDS, in its layout TODAY. Dock and preferences outlive a
 * test, so both are set back afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { type AppDockItem, VCDM } from '#workspace/dock/dockModel';
import { Container } from '../toolkit/base/container';
import { Tabs } from '../toolkit/tabs/tabs';
import './catalogues';

let tabs: Tabs;

const closed = {
  WIDGET_ID: 'BIDS',
  WGT_TITLE: 'LBL_BIDS',
  WIDGET_BUNDLE_KEY: 'desk',
  CLOSED_IND: 'Y',
  WI_CHANNEL_ID: 'A',
};

VRB.addBundle('desk', { LBL_BIDS: 'Bids &amp; offers' });

beforeEach(() => {
  const layout = { LAYOUT_ID: 'TODAY', CHILD_WIDGETS: [closed] };
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: [{ WORKSPACE_ID: 'DESK', WD_CHANNEL_ID: 'A', CHILD_LAYOUTS: [layout] }],
  } as never);
  tabs = new Tabs({
    renderTo: document.body,
    items: ['DESK', 'NOTICES'].map((itemId) => ({
      itemId,
      title: itemId,
      items: { itemId: 'TODAY_LAYOUT_CONTAINER' },
    })),
  });
  workspaceMetadata.setWorkspaceManager(tabs);
  workspaceMetadata.setCurrentWorkspace(tabs.getActiveTab() as never);
});

afterEach(() => {
  tabs.destroy();
  VCDM.emptyAppDock();
  systemPreferences.setDesignVarnelInd('N');
  vi.restoreAllMocks();
});

/**
 * An entry without an id gives `false` here instead of being dropped, so an unexpected one would
 * fail the comparison.
 */
const docked = () => VCDM.getAppDockItems().map((item: AppDockItem) => 'id' in item && item.label);

test('the dock is filled anew for the layout on show, and takes single apps besides', () => {
  // This entry doesn't belong to the layout, so filling the dock anew has to remove it.
  VCDM.addIconToAppDockModel({ id: 'OLD', label: 'Old' });
  const layoutId = vi.spyOn(workspaceMetadata, 'getCurrentLayoutId').mockReturnValue('TODAY');
  vq.jsutil.reloadWidgetCatalog?.();
  expect(docked()).toEqual(['Bids & offers']);
  layoutId.mockReturnValue('');
  vq.jsutil.reloadWidgetCatalog?.();
  expect(docked()).toEqual([]);
  // A single app needs no layout on show: its title is looked up by the ids of workspace and
  // widget.
  vq.jsutil.addIconToCatalog?.({ WORKSPACE_ID: 'DESK', ITEM_ID: 'BIDS' });
  expect(docked()).toEqual(['Bids & offers']);
});

test("a page's own catalogue lists the workspaces, and the way to a new one", async () => {
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_ZUV: 'New workspace' });
  systemPreferences.setDesignVarnelInd('Y');
  // There is no catalogue on the page yet, so this call must do nothing, and not throw.
  vq.jsutil.addIconToWorkspaceCatalog?.();
  const catalogue = new Container({ id: 'WORKSPACE_CATALOGUE', renderTo: document.body });
  vq.jsutil.addIconToWorkspaceCatalog?.();
  const names = [...catalogue.element.children].map(({ ariaLabel }) => ariaLabel);
  // The third icon depends on the preference set to "Y" above.
  expect(names).toEqual(['DESK', 'NOTICES', 'New workspace']);
  await userEvent.click(page.getByRole('button', { name: 'NOTICES' }));
  expect(tabs.getActiveTab()?.itemId).toBe('NOTICES');
  catalogue.destroy();
});
