import { vq } from '#core/root';
import { type ChosenRange, dateFilterOf, hasDateFilter } from '#kit/widgets/dateRange';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { ButtonScrollingPanel } from '../../scrolling/buttonScrollingPanel';
import type { Item } from '../../toolkit/base/container';
import type { MultiView } from './multiViewTypes';
import './dateFilter.css';

export const dateFilterModules = (view: ViewMetadata): string[] =>
  hasDateFilter(view)
    ? downloadProvider.getMergedArray(['GLOBAL_DATE_FILTER', 'FORM_FRAMEWORK'])
    : [];

/** A range without a first day stands for all days. */
const isLimited = (range: string): boolean =>
  !['', '-1'].includes(range.split('|')[0]?.trim() ?? '');

/** Sends the default range with the first request, and gives back the form in which the user changes it. */
export function startDateFilter(widget: MultiView, view: ViewMetadata): Item | undefined {
  if (!hasDateFilter(view)) return undefined;
  const { form } = dateFilterOf(view);
  const { DEFAULT_FILTER_VALUE, COLUMN_ID } = form;
  const chosen: ChosenRange = {
    FILTER_RADIO1: 'Y',
    FILTER_COMBO: DEFAULT_FILTER_VALUE,
    COLUMN_ID,
  };
  if (isLimited(DEFAULT_FILTER_VALUE)) widget.mvh?.applyDateFilter(chosen, false);
  const settings = { VIEW_ID: view.VIEW_ID, WIDGET_ID: widget.itemId, ...form };
  const filter = vq.globaldatefilterform?.filterPanelForm(widget, settings);
  if (!filter) return undefined;
  const strip = new ButtonScrollingPanel({
    cls: 'vq-date-filter',
    header: false,
    scrollCmp: filter.getFormView() as unknown as Item,
  });
  // Only now the fields have a width, which decides whether the strip scrolls.
  filter.on('initialized', () => strip.owner?.doLayout());
  return strip;
}
