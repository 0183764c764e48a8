import { VACTH } from '#core/registries/handlerRegistries';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import type { CustomTool } from '#kit/widgets/frame/customTools';
import type { ToolConfiguration } from '#workspace/contract/widgetFrame';
import { menuEntry } from './menuEntries';
import type { Portlet } from './portlet';

/** Returns what the handlers of custom tools and the customizer need. */
export function toolConfiguration({
  viewMd,
  renderer,
  portletHeaderDiv,
}: Portlet): ToolConfiguration {
  // A container widget has no view of its own, so its tools act on the visible child.
  const shown = viewMd.getViewMD() ? viewMd : (renderer?.md ?? viewMd);
  return Object.assign(viewMd, {
    VIEW_MD: shown.getViewMD(),
    widgetID: shown.isChartView() ? shown.WIDGET_ID : viewMd.WIDGET_ID,
    toolScope: { el: portletHeaderDiv },
  });
}

export const runCustomTool = (frame: Portlet, { CUSTOM_TOOLS_ID }: CustomTool): unknown =>
  VACTH.executeHandler(CUSTOM_TOOLS_ID, toolConfiguration(frame));

/** Fills a list with the tools of a submenu. */
export function listTools(frame: Portlet, tools: CustomTool[], list: JQuery): void {
  list.empty();
  for (const tool of tools) {
    const entry = menuEntry(tool.DISPLAY_NAME).attr('data-item-id', tool.CUSTOM_TOOLS_ID);
    entry.children().attr('data-toggle', 'dropdown');
    fillToolMenu(frame, tool, entry.appendTo(list));
  }
}

/** Gives an entry its submenu, or lets it run its tool. */
export function fillToolMenu(frame: Portlet, tool: CustomTool, entry: JQuery): void {
  if (tool.child_nodes.length === 0) {
    listen(pageOwner, entry, 'click', () => runCustomTool(frame, tool));
    return;
  }
  entry.addClass('dropdown dropdown-submenu');
  entry.children('a').addClass('dropdown-toggle').attr('aria-expanded', 'false');
  const list = $('<ul class="dropdown-menu pull-right vq-portlet_icon__dropdown" role="menu">');
  listTools(frame, tool.child_nodes, list.appendTo(entry));
}
