import { LOGGER } from '#core/log/logger';
import { frameworkText } from '#core/texts/frameworkText';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { type VarnelDockItem, VCDM } from '#workspace/dock/dockModel';
import { workspacePicture } from '../catalogue/workspacePicture';
import type { Dock, DockSettings } from '../docks/dock';
import type { DockIcon } from '../docks/dockItems';
import { openAppStore } from '../shell/openAppStore';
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

/** Fills the dock with the workspaces, and marks the one that is open. */
function showWorkspaces(dock: Dock): void {
  for (const item of VCDM.getVarnelDockItems()) dock.add(iconOf(item));
  const tabs = workspaceMetadata.getWorkspaceManager();
  if (!(tabs instanceof Tabs)) return;
  const mark = (tab?: Component) => dock.markActive(tab?.itemId ?? '');
  mark(tabs.getActiveTab());
  dock.listen(tabs, 'tabchange', (_, tab: Component) => mark(tab));
}

interface FooterSettings {
  cls?: string;
  /** Is the class of the element in which the dock stands. */
  hostClass: string;
  createDock(settings: DockSettings): Dock;
}

/** Makes a footer with a dock of the workspaces. Those of the layouts differ in the kind of the dock. */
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
