/*
 * Builds the controls in a widget's header that start its tools. `createToolsControl` chooses
 * between a row of icons, whose taps go straight to `runTool`, and one button that opens a
 * `ToolsMenu`, which calls `runTool` itself later. Both ways carry the same tool entries and the
 * frame, so a tool acts alike wherever it was tapped.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { stringToBoolean } from '#core/values/flags';
import { element } from '#kit/document/element';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { isRightToLeft } from '#kit/layouts/direction';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { Portlet } from '../portlet/portlet';
import { runTool } from './runTool';
import { ToolsMenu } from './toolsMenu';
import { type ToolEntry, toolLabel } from './toolTypes';
import { widgetListener } from './widgetListener';
import './toolIcons.css';

function createMenuButton(tools: ToolEntry[], frame: Portlet): HTMLElement {
  const side = isRightToLeft() ? 'left' : 'right';
  // With the title Sales and the default text, the label reads "More, Sales". Without a title the
  // filter drops the empty part, and no comma is left over.
  const label = [frameworkText('TOOL_TIPS_PIN', 'More'), frame.shownTitle];
  const settings = {
    type: 'button',
    class: `ui-btn-${side} toolsIcon`,
    'aria-label': label.filter(Boolean).join(', '),
    'data-role': 'button',
    'data-icon': 'toolsIcon',
    'data-rel': 'popup',
    'data-inline': 'true',
    'data-iconpos': 'notext',
    'data-position-to': 'origin',
  };
  const button = element('button', settings, element('span'));
  button.addEventListener(
    'click',
    onFirstTap((evt) => {
      // The menu opens itself while it is being made, so the instance isn't kept. The event tells
      // it which element to open beside.
      new ToolsMenu({ data: tools, scope: frame, evt });
    }),
  );
  return button;
}

/** Makes the icon that runs a tool. The icon of the collapse tool shows what the next tap does. */
export function createToolIcon(
  tool: ToolEntry,
  iconClass: string,
  viewId: string | undefined,
  frame: Portlet,
): HTMLElement {
  const settings = {
    type: 'button',
    class: 'widget-header-div',
    'aria-label': toolLabel(tool),
    'data-view-id': viewId || undefined,
  };
  const icon = element('span', { class: `${iconClass} header-toolbar-icons` });
  const button = element('button', settings, icon);
  // The listener keeps the same entry for good. For collapse, `runTool` looks at the frame on each
  // tap and runs expand while it is collapsed.
  button.addEventListener(
    'click',
    onFirstTap(() => runTool(tool, frame)),
  );
  return button;
}

/** Makes the tools of a widget, as a row of icons or as a menu. */
export function createToolsControl(tools: ToolEntry[], frame: Portlet): HTMLElement | undefined {
  if (tools.length === 0) return undefined;
  // A setting on the frame wins, even if it is false. The system preference counts only when the
  // frame has none.
  const isBar = frame.hasToolBar ?? stringToBoolean(systemPreferences.getToolsAsLinearFlag());
  if (!isBar) return createMenuButton(tools, frame);
  // Scripts raise these tools by their names.
  for (const { qtip } of tools) widgetListener.registerToolsHandler(`${qtip}Handler`);
  const icons = tools.map((tool) =>
    createToolIcon(tool, `mobi-${tool.qtip}`, frame.viewMD.VIEW_ID, frame),
  );
  return element('div', { class: 'linearIconsHolder' }, ...icons);
}
