/*
 * Slides the parts of a widget's frame shut or open and keeps its tool in step. There is no
 * separate state: the class on the tool is the record, which turnTool writes and isCollapsed
 * reads.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { frameParts } from '#kit/widgets/frame/frameParts';

const collapsedMark = 'panel-collapsed';
const forms = {
  open: 'vq-app__tools-minus flaticon-expand_up',
  collapsed: 'vq-app__tools-plus flaticon-expand_down',
};

export const isCollapsed = (tool: Element): boolean => tool.classList.contains(collapsedMark);

function turnTool(tool: HTMLElement, isCollapsing: boolean): void {
  const text = frameworkText(isCollapsing ? 'TOOLTIP_EXPAND' : 'TOOLTIP_COLLAPSE');
  $(tool)
    .toggleClass(collapsedMark, isCollapsing)
    .removeClass(isCollapsing ? forms.open : forms.collapsed)
    .addClass(isCollapsing ? forms.collapsed : forms.open)
    .attr('data-original-title', text)
    .children()
    .text(text);
}

export function collapseFrame(tool: HTMLElement, parts: JQuery): void {
  parts.slideUp('slow');
  turnTool(tool, true);
}

export function expandFrame(tool: HTMLElement, parts: JQuery): void {
  // The tool for the bar remembers whether the bar was open. If so, the bar must be visible before
  // its parent slides open.
  const isTopBarOpen = $(tool).closest('ul').find(frameParts.editTool).is('.tbarForm-displayed');
  if (isTopBarOpen) parts.find(frameParts.topBar).removeClass('hidden').addClass('show');
  parts.slideDown('slow');
  turnTool(tool, false);
}
