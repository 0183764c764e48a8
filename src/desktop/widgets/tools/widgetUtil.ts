import { vq } from '#core/root';
import type { Panel } from '../../toolkit/panel/panel';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import { linearTools, type ViewTool } from './customTools';
import { getTools, showToolIcon } from './frameTools';

/** Functions for the frames that server scripts make. */
const widgetUtil = {
  getTools,
  showtoolIcon: showToolIcon,
  /** Adds a tool for each leaf of an item to a list. */
  getCustomToolsLinear(item: ViewTool, tools: ToolSettings[]): void {
    tools.push(...linearTools(item));
  },
  /** Frames take over this method, so `this` is the frame that calls it. */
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
