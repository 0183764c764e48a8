/*
 * Turns clicks in a widget's header into actions on its frame. One delegated handler sorts the
 * clicked link: an entry of a saved view, a custom tool, or a built-in tool that the table finds
 * by its item id. Tools that belong to the view go on to runViewTool, the others to the frame or
 * to a helper.
 */
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { leave } from '#kit/leaving/leave';
import { frameParts } from '#kit/widgets/frame/frameParts';
import { openCustomizer } from '#kit/widgets/frame/openCustomizer';
import { runViewTool, viewToolIds } from '#kit/widgets/frame/viewTools';
import { isCollapsed } from './collapsing';
import { listTools, runCustomTool, toolConfiguration } from './customToolMenu';
import type { Portlet } from './portlet';
import { saveView } from './savedViews';
import { showUnsupported } from './unsupportedTool';
import { chooseView, revertView } from './viewMenus';
import './headerTools.css';

type Action = (frame: Portlet, tool: HTMLElement) => void;

/** Shows or hides the bar above the view. While it is visible, it is narrower. */
function switchTopBar(frame: Portlet, tool: HTMLElement): void {
  const isOpening = !tool.classList.contains('tbarForm-displayed');
  const change = (part: string, added: string, removed: string) =>
    frame.findOwn(part).addClass(added).removeClass(removed);
  if (isOpening) change(frameParts.topBar, 'show', 'hidden');
  else change(frameParts.topBar, 'hidden', 'show');
  if (isOpening) change(frameParts.content, 'col-md-9', 'col-md-12');
  else change(frameParts.content, 'col-md-12', 'col-md-9');
  // This class is the only record of the open bar. It is set before the next step, because
  // expandFrame reads it.
  tool.classList.toggle('tbarForm-displayed', isOpening);
  const collapseTool = frame.findOwn(frameParts.collapseTool)[0];
  // Despite its name, collapsePortletContent opens the widget. A bar in a collapsed widget would
  // stay out of sight.
  if (collapseTool && isCollapsed(collapseTool)) frame.collapsePortletContent(collapseTool);
}

function customise(frame: Portlet): void {
  // The panel changes its configuration, and the charts of a container share one frame, so it gets
  // a copy.
  openCustomizer({ ...toolConfiguration(frame) });
}

const runOnView: Action = (frame, tool) => {
  if (!runViewTool(tool.dataset.itemId ?? '', frame)) showUnsupported();
};

/** Lists and templates are drawn anew, and with them the fields that some have. */
const refresh: Action = (frame, tool) => {
  // A view that can refresh itself may hold the user's entries, so leave decides when the step
  // runs.
  const run = () => runOnView(frame, tool);
  if (frame.renderer?.refresh) leave(run, frame.content, true);
  else run();
};

const actions: Record<string, Action> = {
  ...Object.fromEntries(viewToolIds.map((id) => [id, runOnView])),
  portlet_refreshTool: refresh,
  portlet_editTool: switchTopBar,
  portlet_saveAsTool: saveView,
  portlet_revertTool: revertView,
  portlet_chartTool: (frame, tool) => frame.updateMenuForChart(tool),
  portlet_customizeTool: customise,
  portlet_maximizeTool: (frame) => frame.maximizePortlet(),
  portlet_collapseTool: (frame, tool) => frame.expandCollapsePortlet(tool),
  portlet_closeTool: (frame) => leave(() => frame.closePortlet(), frame.appDiv, true),
};

const openCustomTool: Action = (frame, link) => {
  const tool = frame.viewMd.CUSTOM_TOOLS_LIST?.find(
    ({ CUSTOM_TOOLS_ID }) => CUSTOM_TOOLS_ID === link.dataset.itemId,
  );
  if (!tool) return;
  const hasMenu = tool.TOOL_TYPE === 'ROOT' && tool.child_nodes.length > 0;
  // The list is filled anew on each click. As listTools empties it first, a second click adds no
  // duplicates.
  if (hasMenu) listTools(frame, tool.child_nodes, $(link).next());
  else runCustomTool(frame, tool);
};

export function bindHeaderTools(frame: Portlet): void {
  // Old handlers go first, so that binding twice does not run a tool twice. The new one sits on
  // the header, so it also serves links that are added later.
  const header = $(frame.portletHeaderDiv ?? []).off('click');
  listen(pageOwner, header, 'click', 'a', (event) => {
    event.preventDefault();
    const link = event.currentTarget as HTMLElement;
    const view = link.closest<HTMLElement>('[data-view-id]');
    if (view) chooseView(frame, view);
    else if (link.matches('[name="portlet_customTool"]')) openCustomTool(frame, link);
    else actions[link.dataset.itemId ?? '']?.(frame, link);
  });
}
