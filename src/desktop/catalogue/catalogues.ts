/*
 * Puts functions on `vq.jsutil` that fill a page's own catalogue with icons of workspaces, and the
 * dock with closed widgets. Catalogue icons are added straight to a container on the page, while
 * single apps and the emptying of the dock go through the dock's model. Tabs, titles and the
 * current layout are read from the shared workspace metadata at each call.
 */
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { stringToBoolean } from '#core/values/flags';
import { type ClosedApp, workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { VCDM } from '#workspace/dock/dockModel';
import { openAppStore } from '../shell/openAppStore';
import { byId } from '../toolkit/base/componentTable';
import type { Container } from '../toolkit/base/container';
import { fillDock } from '../workspaces/fillDock';
import { findInWorkspace } from '../workspaces/findInWorkspace';
import { type LayoutPanel, panelIdOf } from '../workspaces/layouts';
import './catalogueIcon';
import { workspacePicture } from './workspacePicture';

const catalogues = {
  /** Adds an icon for each workspace to the page's catalogue, if there is one. */
  addIconToWorkspaceCatalog(): void {
    const catalogue = byId('WORKSPACE_CATALOGUE') as Container | undefined;
    const tabs = workspaceMetadata.getWorkspaceManager();
    if (!catalogue || !tabs) return;
    const add = (itemId: string, label: string, handler: () => void) =>
      catalogue.add({
        xtype: 'vq-catalog-icon',
        itemId,
        iconCls: workspacePicture(itemId),
        label,
        width: 24,
        height: 24,
        style: 'margin:20px 0px 0px 15px',
        handler,
      });
    // The metadata decides whether there are workspaces to list, but the icons come from the tabs,
    // so that each one leads to a tab that exists.
    if (workspaceMetadata.getWorkspaces().length) {
      for (const { itemId = '', title = '' } of tabs.items ?? []) {
        add(itemId, title, () => tabs.activate?.(itemId));
      }
    }
    if (stringToBoolean(systemPreferences.getDesignVarnelInd())) {
      add('addnewworkspace', frameworkText('LBL_ZUV'), openAppStore);
    }
    catalogue.doLayout();
  },

  /** Shows exactly the closed widgets of the present layout in the dock. */
  reloadWidgetCatalog(): void {
    // The layout's panel is looked up by an id made from that of the layout, as
    // TODAY_LAYOUT_CONTAINER for TODAY. Without a panel the dock is emptied, or it would keep the
    // widgets of the layout shown before.
    const panel = findInWorkspace(panelIdOf(workspaceMetadata.getCurrentLayoutId()));
    if (panel) fillDock(panel as LayoutPanel);
    else VCDM.emptyAppDock();
  },

  // Adds to what the dock holds, where `reloadWidgetCatalog` fills it anew. A widget without a
  // known title gets an empty label.
  addIconToCatalog({ WORKSPACE_ID, ITEM_ID }: ClosedApp): void {
    const label = workspaceMetadata.getCurrentWidgetTitleByID(WORKSPACE_ID, ITEM_ID) ?? '';
    VCDM.addIconToAppDockModel({ id: ITEM_ID, label });
  },
};

declare global {
  // The members are optional because they exist only once this module has run, so callers use
  // `?.()`.
  interface VqJsutil extends Partial<typeof catalogues> {}
}

Object.assign(vq.jsutil, catalogues);
