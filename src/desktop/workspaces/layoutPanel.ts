import { plainText } from '#core/dialogs/plainText';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { htmlDecode } from '#core/values/texts';
import { proportionsOf } from '#kit/layouts/columns';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LayoutDefinition } from '#metadata/holders/workspaces/definitions';
import { registerBuilder } from '../shell/builders';
import { Panel } from '../toolkit/panel/panel';
import type { PanelSettings } from '../toolkit/panel/panelTypes';
import type { WidgetContainer, WidgetContainerSettings } from '../widgets/widgetContainer';
import { isStacked, type LayoutPanel, panelIdOf } from './layouts';

declare global {
  interface VqLib {
    getExtLayoutContainerComponent: typeof buildLayoutPanel;
  }
}

/** A layout and the workspace that it belongs to. */
export interface WorkspaceLayout extends LayoutDefinition {
  WORKSPACE_ID: string;
}

interface LayoutPanelSettings extends PanelSettings {
  definition: WorkspaceLayout;
}

const containerTypes: Record<string, WidgetContainerSettings['xtype']> = {
  'TWO-COLUMN': 'quorvel-twocolumn',
  'THREE-COLUMN': 'quorvel-threecolumn',
};

function titleOf({ LAYOUT_DISPLAY_NM = '', LD_BUNDLE_KEY = '' }: LayoutDefinition): string {
  // The text may be empty on purpose.
  const text = VRB.getBundle(LD_BUNDLE_KEY)?.[LAYOUT_DISPLAY_NM];
  return text === undefined ? htmlDecode(LAYOUT_DISPLAY_NM) : plainText(text);
}

class WidgetLayoutPanel extends Panel implements LayoutPanel {
  declare definition: WorkspaceLayout;
  private filledHeight?: number;

  constructor(settings: LayoutPanelSettings) {
    super(settings);
  }

  protected override derive({ definition }: LayoutPanelSettings): object {
    const { LAYOUT_ID } = definition;
    return {
      itemId: panelIdOf(LAYOUT_ID),
      title: titleOf(definition),
      cls: `vq-layout-panel vq-layoutcontainer-${LAYOUT_ID}`,
      iconCls: `icon-${LAYOUT_ID}`,
      tabCls: 'tab-icon',
      header: false,
      autoScroll: 'y',
    };
  }

  override afterRender(): void {
    super.afterRender();
    this.element.dataset.emptyText = frameworkText('LBL_NONE_OPEN', 'No widget is open here.');
  }

  /** Adds the widgets in a new container, since the user may have moved or closed some. */
  renderWidgets(): void {
    const { WORKSPACE_ID, LAYOUT_ID, LAYOUT_LAYOUT = 'STACK', LAYOUT_PROPORTION } = this.definition;
    this.removeAll(true);
    this.filledHeight = this.heightToFill;
    const settings: WidgetContainerSettings = {
      xtype: containerTypes[LAYOUT_LAYOUT] ?? 'quorvel-stack',
      itemId: LAYOUT_ID,
      childWidgets: workspaceMetadata.getAppsByLayoutId(WORKSPACE_ID, LAYOUT_ID),
      proportion: proportionsOf(LAYOUT_LAYOUT, LAYOUT_PROPORTION),
      containerHeight: this.filledHeight,
    };
    this.add(settings);
    this.doLayout();
  }

  removeWidgets(): void {
    // When the widgets are gone, the container lets the user leave the workspace again.
    if (this.widgetContainer) this.widgetContainer.removeChildren();
    else workspaceMetadata.setWorkspaceChangeAcceptable(true);
  }

  override onResize(width: number, height: number): void {
    super.onResize(width, height);
    const { heightToFill } = this;
    if (heightToFill === this.filledHeight) return;
    this.filledHeight = heightToFill;
    this.widgetContainer?.fitInto(heightToFill);
  }

  private get widgetContainer(): WidgetContainer | undefined {
    return this.items[0] as WidgetContainer | undefined;
  }

  /**
   * The height that a single widget fills. If several layouts show, they are as high as their widgets, and this is 0.
   */
  private get heightToFill(): number {
    const isAlone = !isStacked(this) || this.owner?.items.length === 1;
    return isAlone ? this.contentElement.clientHeight : 0;
  }
}

/** Called as a function, unlike the classes in the same registry. */
export const buildLayoutPanel = (definition: WorkspaceLayout): LayoutPanel =>
  new WidgetLayoutPanel({ definition });

registerBuilder({ COMPONENT: 'LAYOUT_CONTAINER_COMPONENT' }, buildLayoutPanel);
vq.lib.getExtLayoutContainerComponent = buildLayoutPanel;
