import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import type { Flag } from '#core/values/flags';
import { holdComponent } from '../../shell/holdComponent';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import { initiateWidget } from '../building/initiateWidget';
import { maximize } from '../frame/maximize';
import { getTools, showToolIcon, type ToolFlags } from '../tools/frameTools';

declare global {
  interface VqLib {
    dynamicWidgetRenderer: typeof DynamicWidgetRenderer;
  }
}

/** In milliseconds. The title bar of the outer widget takes this long to change. */
const toolDelay = 550;

/** A frame for a widget that another widget shows in place of its own content. */
class PlacedFrame extends Panel {
  showToolIcon(flags: ToolFlags): void {
    this.later(toolDelay, () => showToolIcon(this, flags));
  }

  handleMaximize(): void {
    maximize(this);
  }
}

/** Makes a widget on demand, in a frame that the caller puts into the page. */
export class DynamicWidgetRenderer extends Component {
  declare itemId: string;
  declare widgetHeaderInd: boolean;
  height?: number;
  isContainer?: Flag;
  /** The key of the title. */
  label?: string;

  override initialize(): void {
    const { label, height, widgetHeaderInd } = this;
    const frame = new PlacedFrame({
      name: 'wrapper-owner',
      title: label && frameworkText(label),
      header: widgetHeaderInd,
      height,
      collapsible: true,
      collapsed: true,
      layout: 'fit',
      tools: getTools(),
    });
    frame.on('afterrender', () => this.fill(frame));
    holdComponent(this, frame);
  }

  private fill(frame: Panel): void {
    const { itemId: WIDGET_ID, isContainer: CONTAINER_FLAG } = this;
    const widget = initiateWidget({ WIDGET_ID, CONTAINER_FLAG, isClosed: false });
    if (widget) frame.add(widget.mv);
    frame.expand();
  }
}

VLCR.registerCmp({ COMPONENT: 'DYNAMIC_WIDGET_RENDERER', LAYOUT: 'INLINE' }, DynamicWidgetRenderer);
vq.lib.dynamicWidgetRenderer = DynamicWidgetRenderer;
