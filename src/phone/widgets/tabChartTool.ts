import type { Owner } from '#core/components/lifetime';
import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import type { Portlet } from './portlet';

/** A chart in a tab has no header, so that of its container offers to customize it while it shows. */
export function offerCustomizeTool(tab: Owner, container: Portlet): void {
  const tool = $('<a class="vq-tool flaticon-customize flaticon_widget_header" href="#">').attr({
    role: 'button',
    'data-item-id': 'portlet_customizeTool',
    'aria-label': frameworkText('TOOL_TIPS_CUSTOMIZE', 'Customise'),
  });
  container.findOwn('[data-item-id="vq-portlet__tools"]').prepend(tool);
  tab.own(() => tool.remove());
}
