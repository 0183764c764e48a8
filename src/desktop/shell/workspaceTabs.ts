import { vq } from '#core/root';
import { stringToBoolean } from '#core/values/flags';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { systemPreferences } from '#metadata/preferences/preferences';
import { AddTabButton } from '../addTabButton/addTabButton';
import type { Container, Item } from '../toolkit/base/container';
import { Tabs, type TabsSettings } from '../toolkit/tabs/tabs';
import { keepInput } from '../workspaces/keepInput';
import { registerBuilder } from './builders';
import { openAppStore } from './openAppStore';
import { WorkspaceButtons } from './workspaceButtons';

declare global {
  interface VqLib {
    WorkSpaceLayoutBuilder: TabBuilder;
  }
}

/** A function that gets the container of the workspaces and a panel for each. */
export type TabBuilder = (region: Container, panels: Item[]) => Tabs;

/** The criteria under which the builder is registered. */
export const workspaceTabs = { LAYOUT_TYPE: 'WORKSPACE_LAYOUT' };

/** Settings of the strip, which an application layout may have. An empty value counts as a missing one. */
interface StripSettings {
  autoHeight?: boolean;
  cls?: string;
  headerCfg?: TabsSettings['headerCfg'];
  /** The index of the first open tab. */
  activeTab?: number;
  onDestroy?(): void;
}

const isDesignOn = () => stringToBoolean(systemPreferences.getDesignVarnelInd());

/** With design mode on, users can add workspaces after the last tab, and change their own. */
const designSettings = () => ({
  plugins: [new AddTabButton(), new WorkspaceButtons()],
  addTabText: '+',
  onAddTabClick: () => isDesignOn() && openAppStore(),
});

export const buildWorkspaceTabs: TabBuilder = (_region, panels) => {
  const { autoHeight, cls, headerCfg, activeTab, onDestroy }: StripSettings =
    applicationLayout.getWorkSpaceLayoutConfig();
  const tabs = new Tabs({
    items: panels,
    autoHeight: autoHeight || false,
    border: true,
    frame: true,
    plain: true,
    cls: cls || undefined,
    activeTab: activeTab || 0,
    headerCfg: headerCfg || undefined,
    ...(onDestroy && { onDestroy }),
    ...(isDesignOn() && designSettings()),
  });
  keepInput(tabs);
  return tabs;
};

registerBuilder(workspaceTabs, buildWorkspaceTabs);
vq.lib.WorkSpaceLayoutBuilder = buildWorkspaceTabs;
