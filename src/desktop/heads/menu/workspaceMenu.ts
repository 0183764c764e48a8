/*
 * Builds the drawer that lists the workspaces, with one icon for each entry of the dock model. The
 * entry for a new workspace opens the store, and brings the offered workspace controls with it. A
 * press on an icon hides the menu and then runs the action of the icon. The panel with the icons
 * is the first item of the menu, and the focus is placed by looking into it.
 */
import { publish } from '#core/registries/publish';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { VCDM } from '#workspace/dock/dockModel';
import type { IconClasses } from '../../catalogue/icon';
import { MasterIcon } from '../../catalogue/masterIcon';
import { workspacePicture } from '../../catalogue/workspacePicture';
import { goToWorkspace } from '../../launching/workspaceSteps';
import { openAppStore } from '../../shell/openAppStore';
import { offeredControls } from '../../shell/workspaceControls';
import { registerType } from '../../toolkit/base/component';
import { Container } from '../../toolkit/base/container';
import type { Menu } from '../../toolkit/menu/menu';
import { Drawer } from './drawer';

/** The icon of a workspace, or of the store for a new one. */
export class WorkspaceIcon extends MasterIcon {
  /**
   * The picture depends on iconCls, which the panel sets to the id of the workspace. For DESK,
   * workspacePicture gets 'DESK' and 'DESKMaster'.
   */
  protected override get classes(): IconClasses {
    const { iconCls = '' } = this;
    return {
      holder: 'menulayoutwsicon_holder',
      picture: `menulayoutwsiconDefault ${workspacePicture(iconCls, `${iconCls}Master`)}`,
      label: 'menulayoutws_text',
    };
  }
}

/** Makes the icons of all workspaces. A press on one also closes their menu. */
export function getWorkspacePanel(menu: Menu): Container {
  // Stays undefined without a manager or an active tab, and then no icon is marked as current.
  const activeId = workspaceMetadata.getWorkspaceManager()?.getActiveTab?.()?.itemId;
  const icon = (itemId: string, label: string, open: () => void) => ({
    xtype: 'varnel-menulayout-icon',
    columnWidth: 1,
    itemId,
    iconCls: itemId,
    label,
    isCurrent: itemId === activeId,
    cls: itemId === activeId ? 'menulayoutwsicon_selected' : undefined,
    handler: () => {
      menu.hide();
      open();
    },
  });
  // One entry can give several icons. DESK and addnewworkspace with two offered controls give
  // four: DESK, the store and the two controls.
  const items = VCDM.getVarnelDockItems().flatMap(({ varnelId, varnelLabel }) => {
    if (varnelId !== 'addnewworkspace') {
      return [icon(varnelId, varnelLabel, () => goToWorkspace(varnelId))];
    }
    const controls = offeredControls().map(({ itemId, label, handler }) =>
      icon(itemId, label, handler),
    );
    return [icon(varnelId, varnelLabel, openAppStore), ...controls];
  });
  return new Container({ id: 'MENU_LAYOUT_PANEL_INNER', layout: 'column', items });
}

/** Lists the workspaces at the start of the page. It is made again for each opening. */
export class WorkspaceMenu extends Drawer {
  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      id: 'MENU_HEADER_LAYOUT',
      once: true,
      mark: 'wsconMENU_visible',
      corner: 'tl',
    };
  }

  override initComponent(): void {
    super.initComponent();
    // The panel gets the menu itself, so that its icons can hide it. It must stay the first item,
    // because focus() reads items[0].
    this.add(getWorkspacePanel(this));
  }

  /** Gives the focus to the icon of the workspace on show. */
  override focus(): void {
    const { items } = this.items[0] as Container;
    const current = (items as WorkspaceIcon[]).find(({ isCurrent }) => isCurrent);
    // Falls back to the first icon if none is current, and to the menu itself if there are no
    // icons.
    (current ?? items[0] ?? this).element.focus();
  }
}

// The panel names its icons by this type, so it must be registered before a menu is made.
registerType('varnel-menulayout-icon', WorkspaceIcon);
publish('vq.applnlayout.menu.icons', WorkspaceIcon);
publish('vq.getWorkspacePanel', getWorkspacePanel);
