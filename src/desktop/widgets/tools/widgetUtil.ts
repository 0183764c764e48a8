import { vq } from '#core/root';
import type { Panel } from '../../toolkit/panel/panel';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import { linearTools, type ToolFrame, type ViewTool } from './customTools';
import { getTools, showToolIcon } from './frameTools';

/** Functions for the frames that server scripts make. */
const widgetUtil = {
  getTools,
  showtoolIcon: showToolIcon,
  /** Adds a tool for each leaf of an item to a list, with the texts of the frame. */
  getCustomToolsLinear(item: ViewTool, tools: ToolSettings[], frame?: ToolFrame): void {
    tools.push(...linearTools(item, frame));
  },
  /** Frames take over this method, so `this` is the frame that calls it. */
  getToolsMap(this: Panel): Panel['tools'] {
    return this.tools;
  },
};

declare global {
  interface VqRoot {
    widgetUtil: typeof widgetUtil;
  }
}

vq.widgetUtil = widgetUtil;
