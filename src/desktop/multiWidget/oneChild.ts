import { LOGGER } from '#core/log/logger';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import type { CardLayout } from '../toolkit/layouts/cardLayout';
import { setWidgetHeight } from '../widgets/containers/setWidgetHeight';
import type { WidgetOwner } from '../widgets/owner';
import type { ToolFlags } from '../widgets/tools/toolTable';
import type { Widget, WidgetPanel } from '../widgets/widget';
import { ChildSlot } from './childSlot';
import { createChild, leaveChild, showChild } from './childWidget';
import type { LayoutName, MultiWidgetLayout } from './layouts';
import './childSlot.css';
import './oneChild.css';

/** The frame has no tools while no child shows. */
export const noTools: ToolFlags = {
  TOOLS_IND: false,
  HELP_IND: false,
  EXCEL_IND: false,
  PDF_IND: false,
  CSV_IND: false,
  FILTER_IND: false,
  REFRESH_IND: false,
  PRINT_IND: false,
  MAXIMIZE_IND: false,
  CHART_TOOL_IND: false,
  COLLAPSE_IND: false,
  PREFS_IND: false,
  SWITCH_WIDGET_IND: false,
};

/** A layout that shows one child of a multi-widget at a time. */
export interface OneChildLayout extends MultiWidgetLayout, Pick<WidgetOwner, 'showToolIcon'> {
  layout: CardLayout;
  childWidgets: ChildWidget[];
  applyParentHeight?: boolean;
  additionalConfig?: object;
  tabSelectionHandler(slot: ChildSlot): void;
  tabDeSelectionHandler(slot: ChildSlot): void;
}

interface Rules {
  name: LayoutName;
  /** The height of the strip of tabs above the child. */
  strip: number;
  /** The methods that pass calls of the child on to the owner. */
  passes: ChildSlot['passes'];
  /** The message to log when a child can't be built. */
  error: string;
}

/** Holds the child on show, and gives it the height of the layout. */
export class OneChild {
  constructor(
    private readonly layout: OneChildLayout,
    private readonly rules: Rules,
  ) {}

  createSlot(metadata: ChildWidget, title?: string): ChildSlot {
    const { layout } = this;
    const { applyParentHeight, height } = layout;
    return new ChildSlot({
      itemId: metadata.WIDGET_ID,
      cls: 'vq-child-place vq-only-child',
      title,
      metadata,
      myTab: layout,
      passes: this.rules.passes,
      ...(applyParentHeight && { height }),
    });
  }

  get panel(): WidgetPanel | undefined {
    const slot = this.layout.layout.getActiveChild() as ChildSlot | undefined;
    return slot?.items[0] as WidgetPanel | undefined;
  }

  open(slot: ChildSlot, prepare?: (widget: Widget) => void): void {
    const { layout, rules } = this;
    const { name, strip, error: message } = rules;
    const height = layout.applyParentHeight ? Number(slot.height) - strip : undefined;
    try {
      showChild(slot, () => {
        const widget = createChild(name, layout, slot.metadata, height);
        const ownHeight = Number(widget.mv.height);
        if (!height && ownHeight) widget.mv.setHeight(ownHeight - strip);
        prepare?.(widget);
        return widget;
      });
    } catch (error) {
      LOGGER.error(message, error);
    }
  }

  /** Destroys a child. The next one shows its own tools when it has a view. */
  leave(slot: ChildSlot): void {
    this.layout.showToolIcon?.(noTools);
    leaveChild(slot);
  }

  /** Sets the height, also for children that open later. */
  updateHeight(height: number): void {
    const { layout, panel, rules } = this;
    layout.applyParentHeight = true;
    layout.setHeight(height);
    for (const slot of layout.items) slot.setHeight(height);
    if (panel) setWidgetHeight(panel, height - rules.strip);
  }
}
