/*
 * Sets the default date range on a widget at once and adds the filter's form when its scripts have
 * arrived. MultiView calls it while it is being constructed, before its handlers for the start
 * run.
 */
import { vq } from '#core/root';
import type { FilteredWidget } from '#forms/dateFilter/filterSettings';
import { element } from '#kit/document/element';
import { dateFilterOf, hasDateFilter } from '#kit/widgets/dateRange';
import { dateFilterClass } from '../clearContent';
import './dateFilter.css';
import type { MultiView } from './multiView';

/** Draws the date filter of a widget above its view, whose first request gets the default range. */
export function startDateFilter(widget: MultiView): void {
  const { portlet, widgetId: WIDGET_ID } = widget;
  const { content, viewMD: view } = portlet ?? {};
  if (!portlet || !content || !view || !hasDateFilter(view)) return;
  const { requestFields, form } = dateFilterOf(view);
  widget.applyDefaultDateParams(requestFields);
  // Placed while still empty, so the form's position above the view doesn't depend on when the
  // scripts arrive.
  const host = element('div', { class: dateFilterClass });
  content.prepend(host);
  const modules = vq.downloadProvider.getMergedArray(['GLOBAL_DATE_FILTER', 'FORM_FRAMEWORK']);
  WUXDOWNLOADMGR.requestScripts(modules, () => {
    // The widget may have been closed while the scripts were loading.
    if (portlet.hasEnded) return;
    const settings = { VIEW_ID: view.VIEW_ID, WIDGET_ID, ...form };
    const filter = vq.globaldatefilterform?.filterPanelForm(widget as FilteredWidget, settings);
    if (filter) host.append(filter.getFormView() as HTMLElement);
  });
}
