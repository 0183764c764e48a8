import { vq } from '#core/root';
import { stringToBoolean } from '#core/values/flags';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { systemPreferences } from '#metadata/preferences/preferences';
import { AddTabButton } from '../addTabButton/addTabButton';
import type { Container, Item } from '../toolkit/base/container';
import { Tabs } from '../toolkit/tabs/tabs';
import { registerBuilder } from './builders';
import { openAppStore } from './openAppStore';
import { WorkspaceButtons } from './workspaceButtons';

declare global {
  interface VqLib {
    WorkSpaceLayoutBuilder: TabBuilder;
  }
}

/** Is called as a function, with the place of the workspaces and a panel for each. */
export type TabBuilder = (region: Container, panels: Item[]) => Tabs;

/** The builder is registered under these criteria. */
export const workspaceTabs = { LAYOUT_TYPE: 'WORKSPACE_LAYOUT' };

/** An application layout may say these things of the strip. An empty value counts as none. */
interface StripSettings {
  autoHeight?: boolean;
  cls?: string;
  headerCfg?: { cls?: string };
  /** Is the position of the first tab on show. */
  activeTab?: number;
  onDestroy?(): void;
}

const isDesignOn = () => stringToBoolean(systemPreferences.getDesignVarnelInd());

/** With design mode on, users add workspaces behind the last tab, and change their own. */
const designSettings = () => ({
  plugins: [new AddTabButton(), new WorkspaceButtons()],
  addTabText: '+',
  onAddTabClick: () => isDesignOn() && openAppStore(),
});

export const buildWorkspaceTabs: TabBuilder = (_region, panels) => {
  const { autoHeight, cls, headerCfg, activeTab, onDestroy }: StripSettings =
    applicationLayout.getWorkSpaceLayoutConfig();
  return new Tabs({
    items: panels,
    autoHeight: autoHeight || false,
    border: true,
    frame: true,
    plain: true,
    cls: cls || undefined,
    activeTab: activeTab || 0,
    hideStrip: headerCfg?.cls === 'hide-header',
    ...(onDestroy && { onDestroy }),
    ...(isDesignOn() && designSettings()),
  });
};

registerBuilder(workspaceTabs, buildWorkspaceTabs);
vq.lib.WorkSpaceLayoutBuilder = buildWorkspaceTabs;
