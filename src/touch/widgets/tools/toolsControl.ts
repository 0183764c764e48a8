import { isSecondTap } from '#core/events/secondTap';
import { frameworkText } from '#core/texts/frameworkText';
import { stringToBoolean } from '#core/values/flags';
import { isRightToLeft } from '#kit/layouts/direction';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { Portlet } from '../portlet/portlet';
import { runTool } from './runTool';
import { ToolsMenu } from './toolsMenu';
import { type ToolEntry, toolLabel } from './toolTypes';
import { widgetListener } from './widgetListener';
import './toolIcons.css';

function createButton(className: string, label: string, icon: HTMLElement): HTMLElement {
  const button = document.createElement('button');
  Object.assign(button, { type: 'button', className, ariaLabel: label });
  button.append(icon);
  return button;
}

function createMenuButton(tools: ToolEntry[], frame: Portlet): HTMLElement {
  const side = isRightToLeft() ? 'left' : 'right';
  const label = frameworkText('TOOL_TIPS_PIN', 'More');
  const icon = document.createElement('span');
  const button = createButton(`ui-btn-${side} toolsIcon`, label, icon);
  Object.assign(button.dataset, { role: 'button', icon: 'toolsIcon', rel: 'popup' });
  Object.assign(button.dataset, { inline: 'true', iconpos: 'notext', positionTo: 'origin' });
  button.addEventListener('click', (evt) => {
    new ToolsMenu({ data: tools, scope: frame, evt });
  });
  return button;
}

/** Runs one tool. The icon of the collapse tool shows what the next tap does. */
export function createToolIcon(
  tool: ToolEntry,
  iconClass: string,
  viewId: string | undefined,
  frame: Portlet,
): HTMLElement {
  const icon = document.createElement('span');
  icon.className = `${iconClass} header-toolbar-icons`;
  const button = createButton('widget-header-div', toolLabel(tool), icon);
  if (viewId) button.dataset.viewId = viewId;
  button.addEventListener('click', (tap) => {
    // A second tap would make a second document, or open what the first has folded away.
    if (!isSecondTap(tap)) runTool(tool, frame);
  });
  return button;
}

/** Makes the tools of a widget as a row of icons or as a menu, as the preferences say. */
export function createToolsControl(tools: ToolEntry[], frame: Portlet): HTMLElement | undefined {
  if (tools.length === 0) return undefined;
  if (!stringToBoolean(systemPreferences.getToolsAsLinearFlag())) {
    return createMenuButton(tools, frame);
  }
  // Scripts raise these tools by their names.
  for (const { qtip } of tools) widgetListener.registerToolsHandler(`${qtip}Handler`);
  const row = document.createElement('div');
  row.className = 'linearIconsHolder';
  row.append(
    ...tools.map((tool) => createToolIcon(tool, `mobi-${tool.qtip}`, frame.viewMD.VIEW_ID, frame)),
  );
  return row;
}
