import { Component } from '#core/components/component';
import { untypedRegistry, VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { workspaceDisplayName } from '#kit/layouts/workspaceName';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import type { Container } from '../toolkit/base/container';
import { holdComponent } from './holdComponent';
import { type TabBuilder, workspaceTabs } from './workspaceTabs';

declare global {
  interface VqLib {
    ApplicationContainer: typeof ApplicationContainer;
  }
}

const panelOf = ({ WORKSPACE_ID, WORKSPACE_DISPLAY_NM }: WorkspaceDefinition) => ({
  itemId: WORKSPACE_ID,
  title: workspaceDisplayName(WORKSPACE_ID, WORKSPACE_DISPLAY_NM),
  iconCls: `icon-${WORKSPACE_ID}`,
  tabCls: 'wstab tab-icon',
});

/** Holds the workspaces of the desktop, each in a tab of its own. */
export class ApplicationContainer extends Component {
  declare elem: Container;

  override initialize(): void {
    applicationLayout.setApplicationLayoutComponent(this);
    // Business code may have registered a builder of its own.
    const buildTabs = untypedRegistry.getCmp(workspaceTabs) as TabBuilder | undefined;
    const tabs = buildTabs?.(this.elem, workspaceMetadata.getWorkspaces().map(panelOf));
    if (!tabs) return;
    workspaceMetadata.setWorkspaceComponent(tabs);
    workspaceMetadata.setWorkspaceManager(tabs);
    holdComponent(this, tabs);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APPLICATION_CONTAINER' }, ApplicationContainer);
vq.lib.ApplicationContainer = ApplicationContainer;
