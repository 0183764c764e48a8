/*
 * Builds the row of workspace icons for the excard header and keeps its mark in step with the
 * tabs. The icons are made once from the tabs of the workspace manager, which must therefore be
 * set before the row is made. Pressing a system workspace's icon just activates its tab, and the
 * tabchange event then moves the mark, so it is right however the tab was changed. Designed
 * workspaces share one icon, which opens a menu of them.
 */
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { stringToBoolean } from '#core/values/flags';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { workspacePicture } from '../../catalogue/workspacePicture';
import { openAppStore } from '../../shell/openAppStore';
import { offeredControls } from '../../shell/workspaceControls';
import { registerType } from '../../toolkit/base/component';
import { Container, type Item } from '../../toolkit/base/container';
import { Menu } from '../../toolkit/menu/menu';
import type { Tabs } from '../../toolkit/tabs/tabs';
import type { ExcardIcon } from './excardIcon';
import './excardIcon';
import '../../toolkit/layouts/flowLayouts';

/** The id of the icon for all workspaces that users have designed. */
const designId = 'addnewworkspace';

/** The id of the landing page, which is no workspace. */
const landingId = 'MASTER_PANEL';

const getTabs = () => workspaceMetadata.getWorkspaceManager() as Tabs | undefined;

const isSystem = (itemId: string): boolean =>
  workspaceMetadata.getSystemWorkspaces().includes(itemId);

/**
 * The index is taken before the landing page is filtered out, so it counts all tabs. With the
 * landing page in front, the first workspace has index 1.
 */
const entries = () =>
  (getTabs()?.items ?? [])
    .map((tab, myTabIndex) => {
      const { itemId = '', title = '' } = tab as { itemId?: string; title?: string };
      return { itemId, title, myTabIndex, open: () => getTabs()?.activate(itemId) };
    })
    .filter(({ itemId }) => itemId !== landingId);

/** Makes a menu with the designed workspaces, and an entry that opens the store for designing more. */
const designedMenu = () =>
  new Menu({
    once: true,
    items: [
      {
        text: frameworkText('LBL_ZUV'),
        iconCls: workspacePicture(designId),
        handler: openAppStore,
      },
      ...offeredControls().map(({ itemId, label, handler }) => ({
        itemId,
        text: label,
        iconCls: workspacePicture(itemId),
        handler,
      })),
      ...entries()
        .filter(({ itemId }) => !isSystem(itemId))
        .map(({ itemId, title, open }) => ({
          itemId,
          text: title,
          iconCls: workspacePicture(itemId),
          handler: open,
        })),
    ],
  });

/** Shows an icon for each workspace in one row, and marks the one on show. */
export class MasterScreen extends Container {
  /**
   * The menu opened last. Each opening makes a new one, so its entries reflect the tabs of that
   * moment.
   */
  private menu?: Menu;

  protected override derive(settings: object): object {
    // The row's own values come after the inherited ones and so win over settings of the same
    // name.
    return {
      ...super.derive(settings),
      itemId: 'MASTER_SCREEN',
      layout: 'row',
      items: this.getItems(),
    };
  }

  override initComponent(): void {
    super.initComponent();
    const tabs = getTabs();
    if (tabs) this.listen(tabs, 'tabchange', (_, { itemId }) => this.mark(itemId));
  }

  getItems(): Item[] {
    const all = entries();
    // Without a workspace manager even the shared icon is left out.
    if (!getTabs()) return [];
    const icons = all.map(({ itemId, title, myTabIndex, open }) => ({
      xtype: 'quorvel-excard-master-icon',
      itemId,
      iconCls: itemId,
      label: title,
      isSelected: myTabIndex === 0,
      myTabIndex,
      screenRef: this,
      handler: open,
    }));
    const designIcon = {
      xtype: 'quorvel-excard-master-icon',
      itemId: designId,
      iconCls: designId,
      label: frameworkText('LBL_CUSTOM_WORKSPACES'),
      isSelected: !all.length,
      screenRef: this,
      handler: () => this.toggleMenu(),
    };
    const isDesignOn = stringToBoolean(systemPreferences.getDesignVarnelInd());
    // The filter drops the icons of designed workspaces. With design mode off, the row offers no
    // way to them.
    return [...icons.filter(({ itemId }) => isSystem(itemId)), ...(isDesignOn ? [designIcon] : [])];
  }

  private toggleMenu(): void {
    // The icon is looked up at each press because the menu is placed at its element.
    const icon = this.items.find(({ itemId }) => itemId === designId);
    if (this.menu?.isVisible()) this.menu.hide();
    else if (icon) {
      this.menu = designedMenu();
      this.menu.showAt(icon.element);
    }
  }

  private mark(workspaceId: string): void {
    // A designed workspace such as 'b' becomes 'addnewworkspace'. The landing page keeps its id,
    // which no icon has, so all marks disappear while it is open.
    const marked = isSystem(workspaceId) || workspaceId === landingId ? workspaceId : designId;
    // Going through all icons also clears the previous mark.
    for (const icon of this.items as ExcardIcon[]) icon.setSelected(icon.itemId === marked);
  }
}

registerType('excard-master-screen', MasterScreen);
publish('vq.applnlayout.excard.master', MasterScreen);
