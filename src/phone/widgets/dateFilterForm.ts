import { vq } from '#core/root';
import type { FilteredWidget } from '#forms/dateFilter/filterSettings';
import { $ } from '#kit/document/jquery';
import { viewsOf } from '#kit/views/savedViews/viewsList';
import { dateFilterOf, hasDateFilter, sendDefaultRange } from '#kit/widgets/dateRange';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { Portlet } from './portlet';

export interface DateFilterConfig {
  elem: HTMLElement;
  md: WidgetMetadata;
  portlet: Portlet;
}

/** Draws the date filter of a widget, and sends its default range until the user has chosen one. */
export function drawDateFilter(
  owner: FilteredWidget,
  { elem, md, portlet }: DateFilterConfig,
): void {
  const view = md.getViewMD() ?? {};
  const isFiltered = hasDateFilter(view);
  // Neither the chosen range nor the default range of an earlier view may stay active.
  Object.assign(portlet, { dateFilters: {}, isDateRangeChosen: !isFiltered });
  if (!isFiltered) {
    $(elem).empty();
    return;
  }
  const { requestFields, form } = dateFilterOf(view);
  const isInForce = () => portlet.isDateRangeChosen === false;
  portlet.own(sendDefaultRange(md.WIDGET_ID, requestFields, isInForce));
  const show = () => {
    if (md.getViewMD() !== view) return;
    Object.assign(owner, { ignoreFormPanel: false, mvh: portlet });
    const [firstView] = viewsOf(md.md);
    const description = { VIEW_ID: firstView?.VIEW_ID, WIDGET_ID: md.WIDGET_ID, ...form };
    const filter = vq.globaldatefilterform?.filterPanelForm(owner, description);
    if (filter) $(elem).empty().append(filter.getFormView());
  };
  const modules = vq.downloadProvider.getMergedArray(['GLOBAL_DATE_FILTER', 'FORM_FRAMEWORK']);
  WUXDOWNLOADMGR.requestScripts(modules, portlet.whileAlive(show));
}
