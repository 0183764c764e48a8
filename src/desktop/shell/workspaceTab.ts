/*
 * Turns the definition of a workspace into a panel for the tab strip. The constructor takes the
 * definition as a setting, and `derive` maps its fields to the names that panels and tabs use. The
 * workspace itself is looked up through the first item on each request, so nothing here has to be
 * updated when it opens or closes.
 */
import { workspaceDisplayName } from '#kit/layouts/workspaceName';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import type { WorkspaceContainer } from '#workspace/contract/containers';
import { workspacePicture } from '../catalogue/workspacePicture';
import '../toolkit/layouts/flowLayouts';
import { Panel } from '../toolkit/panel/panel';
import type { PanelSettings } from '../toolkit/panel/panelTypes';

interface OpenWorkspace extends WorkspaceContainer {
  renderWidgets(): void;
}

interface WorkspaceTabSettings extends PanelSettings {
  workspace: WorkspaceDefinition;
}

/** The tab of a workspace, which contains it while it is open. */
export class WorkspaceTab extends Panel {
  declare itemId: string;
  declare title: string;
  WORKSPACE_ACTIVATE_HANDLER?: string;
  SYSTEM_WORKSPACE_IND?: string;

  constructor(settings: WorkspaceTabSettings) {
    super(settings);
  }

  protected override derive({ workspace }: WorkspaceTabSettings): object {
    const { WORKSPACE_ID, WORKSPACE_DISPLAY_NM, SYSTEM_WORKSPACE_IND } = workspace;
    return {
      itemId: WORKSPACE_ID,
      title: workspaceDisplayName(WORKSPACE_ID, WORKSPACE_DISPLAY_NM),
      iconCls: workspacePicture(WORKSPACE_ID, `icon-${WORKSPACE_ID}`),
      tabCls: 'wstab tab-icon',
      layout: 'fit',
      WORKSPACE_ACTIVATE_HANDLER: workspace.WORKSPACE_ACTIVATE_HANDLER,
      UPGRADE_IND: workspace.WORKSPACE_UPGRADE_IND,
      SYSTEM_WORKSPACE_IND,
    };
  }

  /** Missing while the workspace is closed. */
  get openWorkspace(): OpenWorkspace | undefined {
    // The tab keeps no reference to the workspace, but reaches it as the parent of its first item.
    // Without items the result is undefined, and `getWidgetContainer` passes that on.
    return this.items[0]?.parentCt as OpenWorkspace | undefined;
  }

  getWidgetContainer() {
    return this.openWorkspace?.getWidgetContainer();
  }
}
