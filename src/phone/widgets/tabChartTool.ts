import type { Owner } from '#core/components/lifetime';
import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { frameParts } from '#kit/widgets/frame/frameParts';
import type { Portlet } from './portlet';

/**
 * A chart in a tab has no header of its own. So the header of its container offers to customize the
 * chart while its tab is open.
 */
export function offerCustomizeTool(tab: Owner, container: Portlet): void {
  const toolId = 'portlet_customizeTool';
  const tools = container.findOwn(frameParts.tools);
  // The tab may have shown another view of its chart before.
  if (tools.children(`[data-item-id="${toolId}"]`).length > 0) return;
  const tool = $('<a class="vq-tool flaticon-customize flaticon_widget_header" href="#">').attr({
    role: 'button',
    'data-item-id': toolId,
    'aria-label': frameworkText('TOOL_TIPS_CUSTOMIZE', 'Customise'),
  });
  tools.prepend(tool);
  tab.own(() => tool.remove());
}
