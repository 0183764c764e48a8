import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { isDesigner } from '#kit/layouts/designer';
import { prefetchViewTemplate } from '#kit/views/prefetchTemplate';
import { frameParts } from '#kit/widgets/frame/frameParts';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Portlet } from './portlet';

const viewDelay = 300;

/** Fills a widget's frame: with its view, or with the widgets that it contains. */
export class PortletBody {
  private viewTimer?: number;

  constructor(private readonly frame: Portlet) {}

  showChildren(): void {
    const { frame } = this;
    const { MULTI_WIDGET_MD, CHILD_WIDGETS = '' } = frame.viewMd.md;
    new vq.lib.multiapp({
      layout: MULTI_WIDGET_MD?.LAYOUT ?? '',
      CHILD_WIDGETS,
      WIDGET_ID: frame.WIDGET_ID,
      parentElem: frame.content,
      parentPortlet: frame.parentPortlet ?? frame,
      md: frame.viewMd,
      defaultActiveTab: frame.viewConf.defaultActiveTab,
    });
  }

  /**
   * The view is drawn a moment later. If the view is switched several times, only the last one is
   * drawn.
   */
  showView(): void {
    const { frame: portlet } = this;
    const { viewMd: md, viewConf, rb, wdManager, content: elem } = portlet;
    this.cancelView();
    this.viewTimer = window.setTimeout(() => {
      viewConf.renderView({ md, viewConf, rb, elem, portlet, wdManager });
    }, viewDelay);
    prefetchViewTemplate(md, 'jqtbs');
    if (isDesigner(workspaceMetadata.getCurrentWorkspaceId())) $(frameParts.closeTool).hide();
  }

  /** Drops a view that is still waiting to be drawn. */
  cancelView(): void {
    clearTimeout(this.viewTimer);
  }
}
