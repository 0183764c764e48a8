import { drawTemplate } from '#kit/views/drawTemplate';
import { bindHeaderTools } from './headerTools';
import type { Portlet } from './portlet';
import { fillViewMenus } from './viewMenus';

/** Draws the title and the tools above a widget's view. */
export class PortletHeader {
  constructor(private readonly frame: Portlet) {}

  draw(): void {
    const { frame } = this;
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
