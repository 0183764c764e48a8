import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { type LayoutDefinition, widgetsOf } from '#metadata/holders/workspaces/definitions';
import { getContainerResizeHeight } from '#workspace/utilities/screenSizes';
import { registerBuilder } from '../../shell/builders';
import type { Container } from '../../toolkit/base/container';
import '../../toolkit/layouts/borderLayout';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import type { WidgetContainer } from '../../widgets/widgetContainer';
import { buildLayoutPanel } from '../layoutPanel';
import { leaveLayout, selectLayout } from '../layoutSwitching';
import { getLayoutId, type LayoutBox, type LayoutPanel } from '../layouts';
import { buildTabLayouts, type TabLayouts } from '../tabLayouts';
import { MenuTreePanel } from './menuTreePanel';
import './menuLayouts.css';

declare global {
  interface VqLib {
    getExtMenuLayoutContainer: typeof buildMenuLayouts;
  }
}

export interface MenuLayoutsSettings extends PanelSettings {
  /** With "L-MENU" the menu stands on the side where lines begin, and otherwise on the other side. */
  containerLayout?: string;
  /** The layouts, if they aren't added as panels. Server scripts give them. */
  childLayouts?: LayoutDefinition[];
}

interface MenuPane extends Panel {
  renderer?: MenuTreePanel;
}

/** Returns the title of the menu. The server's texts may say that there is none. */
function menuTitle(): string | undefined {
  const title = frameworkText('LBL_MENU_PANE', 'MENU PANE');
  return title.toUpperCase() === 'NONE' ? undefined : title;
}

/** Makes a menu of the given kind. So far there is only the tree. */
function createMenu({ menuType, menuPanel }: { menuType: string; menuPanel: Container }) {
  return menuType === 'TREE' ? new MenuTreePanel({ menuPanel }) : undefined;
}

/** Shows the layouts of a workspace one at a time, with a menu of them beside it. */
export class MenuLayouts extends Panel implements LayoutBox {
  childLayouts?: LayoutDefinition[];

  constructor(settings?: MenuLayoutsSettings) {
    super(settings);
  }

  protected override derive(settings: MenuLayoutsSettings): object {
    const { containerLayout, childLayouts } = settings;
    return {
      ...super.derive(settings),
      // The panel of a workspace fills that.
      ...(childLayouts && { height: getContainerResizeHeight() }),
      itemId: 'MENU-LAYOUT-CNTNR',
      cls: `vq-layout-wrapper-menu-${containerLayout}`,
      layout: 'border',
      items: [
        {
          region: 'center',
          border: true,
          layout: 'fit',
          items: buildTabLayouts({ hideHeader: true }),
        },
        {
          region: containerLayout === 'L-MENU' ? 'west' : 'east',
          border: true,
          width: 200,
          title: menuTitle(),
        },
      ],
    };
  }

  override initComponent(): void {
    super.initComponent();
    if (this.childLayouts) this.layouts.add(this.createItems());
    const renderer = createMenu({ menuType: 'TREE', menuPanel: this });
    this.getMenuPane().renderer = renderer;
    this.layouts.on('tabchange', (_: TabLayouts, { itemId }: LayoutPanel) =>
      renderer?.followLayout(getLayoutId(itemId)),
    );
  }

  /** Makes a panel for each layout that has widgets. They show while the panel is open. */
  createItems(): LayoutPanel[] {
    vq.jsutil.reloadWidgetCatalog?.();
    const WORKSPACE_ID = workspaceMetadata.getCurrentWorkspaceId() ?? '';
    const shown = (this.childLayouts ?? []).filter((layout) => widgetsOf(layout).length > 0);
    return shown.map((layout) => {
      const panel = buildLayoutPanel({ ...layout, WORKSPACE_ID });
      panel.on('activate', () => selectLayout(panel));
      panel.on('deactivate', () => leaveLayout(panel));
      return panel;
    });
  }

  /** Opens the first layout, before the layouts are drawn. So it shows its widgets only once. */
  override afterRender(): void {
    super.afterRender();
    this.openFirst();
  }

  getLayoutPane(): Container {
    return this.items[0] as Container;
  }

  getMenuPane(): MenuPane {
    return this.items[1] as MenuPane;
  }

  getLayoutId(panelId?: string): string {
    return getLayoutId(panelId);
  }

  getWidgetContainer(): WidgetContainer | undefined {
    return this.layouts.getWidgetContainer();
  }

  /** Runs when the user returns to the workspace, which then looks as it did at first. */
  renderWidgets(): void {
    this.openFirst();
    for (const tree of this.getMenuPane().renderer?.trees ?? []) {
      tree.collapseAll();
      tree.root.expand();
    }
  }

  removeWidgets(): void {
    this.layouts.removeWidgets();
  }

  private get layouts(): TabLayouts {
    return this.getLayoutPane().items[0] as TabLayouts;
  }

  /** Opens the first layout that has widgets, by a click on its node. */
  private openFirst(): void {
    const { renderer } = this.getMenuPane();
    const node = this.layouts.items
      .map(({ itemId }) => renderer?.findTreeNode(getLayoutId(itemId)))
      .find((one) => one?.opensLayout);
    node?.fireEvent('click', node);
  }
}

/** Called as a function, unlike the classes in the same registry. */
const buildMenuLayouts = ({ containerLayout }: { containerLayout?: string }): MenuLayouts =>
  new MenuLayouts({ containerLayout });

for (const LAYOUT of ['L-MENU', 'R-MENU']) {
  registerBuilder({ COMPONENT: 'LAYOUT_CONTAINER', LAYOUT }, buildMenuLayouts);
}
vq.lib.getExtMenuLayoutContainer = buildMenuLayouts;
publish('vq.layout.MenuContainerPanel', MenuLayouts);
publish('vq.layout.MenuRenderer', createMenu);
publish('vq.layout.MenuTreePanel', MenuTreePanel);
