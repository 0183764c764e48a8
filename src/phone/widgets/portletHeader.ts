import { drawTemplate } from '#kit/views/drawTemplate';
import { headerFields } from '#kit/widgets/frame/headerFields';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { bindHeaderTools } from './headerTools';
import type { Portlet } from './portlet';
import { fillViewMenus } from './viewMenus';

/** Draws the title and the tools above a widget's view. */
export class PortletHeader {
  constructor(private readonly frame: Portlet) {}

  /** Completes the metadata with what the template reads. Each view of a widget has tools of its own. */
  readTools(): void {
    const { viewMd, dockId } = this.frame;
    const fields = headerFields(viewMd, {
      isCollapsed: viewMd.COLLAPSED_IND,
      isWideScreen: matchMedia('(min-width: 768px)').matches,
      isDockable: workspaceMetadata.isWidgetCatalogRequired() && Boolean(dockId),
    });
    Object.assign(viewMd, fields);
  }

  draw(): void {
    const { frame } = this;
    this.readTools();
    drawTemplate('portletHeaderTemplate.vqtpl', frame.viewMd, (markup) =>
      frame.applyHeaderTemplate(markup),
    );
  }

  bindTools(): void {
    bindHeaderTools(this.frame);
  }

  fillMenus(): void {
    fillViewMenus(this.frame);
  }
}
