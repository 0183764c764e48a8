import { vq } from '#core/root';
import type { Panel } from '../../toolkit/panel/panel';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import { type CustomTool, linearTools } from './customTools';
import { getTools, showToolIcon } from './frameTools';

/** Frames of server scripts borrow these, so two of them work on the frame that calls them. */
const widgetUtil = {
  getTools(this: Panel): ToolSettings[] {
    return getTools(this);
  },
  showtoolIcon: showToolIcon,
  /** Adds a tool for each leaf of an item to a list. */
  getCustomToolsLinear(item: CustomTool, tools: ToolSettings[]): void {
    tools.push(...linearTools(item));
  },
  getToolsMap(this: Panel): Panel['toolMap'] {
    return this.toolMap;
  },
};

declare global {
  interface VqRoot {
    widgetUtil: typeof widgetUtil;
  }
}

vq.widgetUtil = widgetUtil;
