/*
 * Builds a widget from the settings given to the component and places it in the form panel that
 * the caller supplies as container. The work happens once in initialize: create the widget, add
 * its panel and a resizer, lay out the owner, then add the tools. The registry finds the class by
 * component name and layout.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import type { Flag } from '#core/values/flags';
import type { Amount } from '#metadata/preferences/settingHolder';
import { getWidgetheight } from '#workspace/utilities/widgetHeights';
import { type FormWidgetPanel, initiateWidgetForForm } from '../building/formWidget';
import { addResizer, type ResizablePanel } from '../building/resizablePanel';
import { getTools } from '../tools/frameTools';

declare global {
  interface VqLib {
    dynamicWidgetFormRenderer: typeof DynamicWidgetFormRenderer;
  }
}

interface HostPanel extends ResizablePanel, FormWidgetPanel {}

/** Draws a widget into a panel of a form. */
export class DynamicWidgetFormRenderer extends Component {
  declare itemId: string;
  isContainer?: Flag;
  declare container: HostPanel;
  extraParamsHandler?: unknown;
  /** The number of rows that the widget shows. */
  maxNumLines?: Amount;

  override initialize(): void {
    const { itemId, isContainer, container, extraParamsHandler, maxNumLines } = this;
    const widget = initiateWidgetForForm({
      WIDGET_ID: itemId,
      isClosed: false,
      isContainer,
      containerPanel: container,
      extraParamsHandler,
      isParentPortlet: true,
      isLoadingToolsInside: true,
      height: getWidgetheight(maxNumLines),
    });
    // Without a widget the container stays empty, but its owner is still laid out and the tools
    // are still added.
    if (widget) {
      container.add(widget.mv);
      addResizer(container);
    }
    container.owner?.doLayout();
    for (const tool of getTools()) container.addTool(tool);
  }
}

// The inline renderer registers under the same COMPONENT, so only LAYOUT tells the two apart.
VLCR.registerCmp(
  { COMPONENT: 'DYNAMIC_WIDGET_RENDERER', LAYOUT: 'FORM' },
  DynamicWidgetFormRenderer,
);
vq.lib.dynamicWidgetFormRenderer = DynamicWidgetFormRenderer;
