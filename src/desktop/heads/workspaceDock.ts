import { LOGGER } from '#core/log/logger';
import { frameworkText } from '#core/texts/frameworkText';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { type VarnelDockItem, VCDM } from '#workspace/dock/dockModel';
import { workspacePicture } from '../catalogue/workspacePicture';
import type { Dock, DockSettings } from '../docks/dock';
import type { DockIcon } from '../docks/dockItems';
import { openAppStore } from '../shell/openAppStore';
import { workspaceControls } from '../shell/workspaceControls';
import type { Component } from '../toolkit/base/component';
import { Panel } from '../toolkit/panel/panel';
import { Tabs } from '../toolkit/tabs/tabs';
import './workspaceDock.css';

const hostId = 'workspaceCatalogContainer';

function iconOf({ varnelId, varnelLabel, varnelIndex }: VarnelDockItem): DockIcon {
  const icon = { itemId: varnelId, iconCls: workspacePicture(varnelId), hidden: false };
  if (varnelId === 'addnewworkspace') {
    return { ...icon, label: frameworkText('LBL_ZUV', 'New workspace'), handler: openAppStore };
  }
  const tabs = workspaceMetadata.getWorkspaceManager();
  return {
    ...icon,
    label: varnelLabel,
    myTabIndex: varnelIndex,
    handler() {
      LOGGER.info('The user leaves the workspace', tabs?.getActiveTab?.()?.itemId);
      tabs?.activate?.(varnelId);
    },
  };
}

/** Adds the workspaces to the dock, and marks the open one. */
function showWorkspaces(dock: Dock): void {
  const workspaces = VCDM.getVarnelDockItems();
  const isDesignOn = workspaces.some(({ varnelId }) => varnelId === 'addnewworkspace');
  const controls = isDesignOn ? workspaceControls() : [];
  for (const item of workspaces) dock.add(iconOf(item));
  for (const { itemId, label, handler } of controls) {
    dock.add({ itemId, label, iconCls: workspacePicture(itemId), hidden: true, handler });
  }
  const tabs = workspaceMetadata.getWorkspaceManager();
  if (!(tabs instanceof Tabs)) return;
  const follow = (tab?: Component) => {
    dock.markActive(tab?.itemId ?? '');
    for (const { itemId, isOffered } of controls) dock.setVisible(itemId, isOffered());
  };
  follow(tabs.getActiveTab());
  dock.listen(tabs, 'tabchange', (_, tab: Component) => follow(tab));
  // The dock has marked the pressed icon, but the user may stay to keep what they have entered.
  dock.on('change', () => follow(tabs.getActiveTab()));
}

interface FooterSettings {
  cls?: string;
  /** The class of the element around the dock. */
  hostClass: string;
  createDock(settings: DockSettings): Dock;
}

/**
 * Returns a function that makes a footer with a dock of the workspaces. The footers of the layouts differ in the kind
 * of the dock.
 */
export const dockFooter = ({ cls, hostClass, createDock }: FooterSettings) =>
  class extends Panel {
    constructor() {
      const host = document.createElement('div');
      Object.assign(host, { id: hostId, className: hostClass });
      super({ cls, height: 80, html: host });
    }

    override afterRender(): void {
      super.afterRender();
      const dock = createDock({ renderTo: hostId, owner: this });
      this.own(() => dock.destroy());
      showWorkspaces(dock);
    }
  };
