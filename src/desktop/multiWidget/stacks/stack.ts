/*
 * Builds a widget for each child record during initialisation, puts it in a box and stacks the
 * boxes in one scrolling panel. Heights are worked out once, from the rows in the child's record
 * or else from an equal share of the panel, so a later resize changes the panel alone. Calls about
 * tools go up to the owner.
 */
import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import { publish } from '#core/registries/publish';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import type { Tool } from '../../toolkit/panel/tool';
import type { WidgetOwner } from '../../widgets/owner';
import type { ToolFlags } from '../../widgets/tools/toolTable';
import { createChild } from '../childWidget';
import { type LayoutSettings, type MultiWidgetLayout, registerWidgetLayout } from '../layouts';
import { createBox, heightOfRows } from './childBox';

/** Shows all children below one another, and scrolls if they don't fit. */
export class MultiWidgetStack extends Panel implements MultiWidgetLayout {
  declare childWidgets: ChildWidget[];
  appMVRegistry?: AppMVRegistry;

  constructor(settings: LayoutSettings) {
    super(settings);
  }

  protected override derive(settings: PanelSettings): object {
    return { ...super.derive(settings), header: false, frame: true, autoScroll: 'y' };
  }

  override initComponent(): void {
    this.addClass('list-view');
    Object.assign(this, { items: this.createItems() });
    super.initComponent();
  }

  createItems(): Panel[] {
    const { childWidgets } = this;
    // The share is the height of the child itself, and its box adds 25. At 700 with three children
    // the share is 233 and such a box is 258, so the panel scrolls. Without children the division
    // gives no usable number, but nothing reads it.
    const share = Math.floor(this.getHeight() / childWidgets.length);
    return childWidgets.map((child) => {
      const height = heightOfRows(child) ?? share;
      return createBox(createChild('STACK', this, child, height).mv, height);
    });
  }

  /** Does not change the heights of the children. */
  updateHeight(height: number): void {
    this.setHeight(height);
  }

  getToolsMap(): Record<string, Tool> {
    return (this.owner as WidgetOwner | undefined)?.getToolsMap?.() ?? {};
  }

  /** Does nothing, since each child has its tools in its own title bar. */
  showToolIcon(flags: ToolFlags): void {
    // The other flags, such as the one for collapsing, reach the frame as they are.
    (this.owner as WidgetOwner | undefined)?.showToolIcon?.({ ...flags, TOOLS_IND: false });
  }
}

registerWidgetLayout('STACK', MultiWidgetStack);
publish('vq.widget.MultiWidgetStack', MultiWidgetStack);
