import { vq } from '#core/root';
import { type ChosenRange, dateFilterOf, hasDateFilter } from '#kit/widgets/dateRange';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { ButtonScrollingPanel } from '../../controls/scrolling/buttonScrollingPanel';
import type { Item } from '../../toolkit/base/container';
import type { MultiView } from './multiViewTypes';
import './dateFilter.css';

export const dateFilterModules = (view: ViewMetadata): string[] =>
  hasDateFilter(view)
    ? downloadProvider.getMergedArray(['GLOBAL_DATE_FILTER', 'FORM_FRAMEWORK'])
    : [];

/** A range without a first day means all days. */
const isLimited = (range: string): boolean =>
  !['', '-1'].includes(range.split('|')[0]?.trim() ?? '');

/** Returns the entry of the list that stands for all days, or the blank one. */
function allDays({ FLD_POSSIBLE_DATE_FILTERS }: ViewMetadata): string {
  const ranges = FLD_POSSIBLE_DATE_FILTERS || [];
  const index = ranges.findIndex(({ FROM_DATE }) => FROM_DATE === '-1');
  return index < 0 ? ' ' : `-1|${ranges[index]?.TO_DATE}|${index}`;
}

/** Sends the range with the first request, and returns the form in which the user changes it. */
export function startDateFilter(widget: MultiView, view: ViewMetadata): Item | undefined {
  if (!hasDateFilter(view)) return undefined;
  const { mvh, itemId: WIDGET_ID } = widget;
  const { form } = dateFilterOf(view);
  const { DEFAULT_FILTER_VALUE: FILTER_COMBO, COLUMN_ID } = form;
  // If the page already shows the same widget, the range is the one chosen there.
  const range = mvh?.getChosenRange?.();
  const noDays = { FILTER_COMBO: allDays(view), FILTER_FROMDATE: '', FILTER_TODATE: '' };
  const chosen = range && { ...noDays, ...range };
  const start: ChosenRange = chosen ?? { FILTER_RADIO1: 'Y', FILTER_COMBO, COLUMN_ID };
  const isLimitedNow = start.FILTER_RADIO2 === 'Y' || isLimited(start.FILTER_COMBO ?? '');
  if (isLimitedNow) mvh?.applyDateFilter(start, false);
  const settings = { VIEW_ID: view.VIEW_ID, WIDGET_ID, ...form, chosen };
  const filter = vq.globaldatefilterform?.filterPanelForm(widget, settings);
  if (!filter) return undefined;
  const strip = new ButtonScrollingPanel({
    cls: 'vq-date-filter',
    header: false,
    scrollCmp: filter.getFormView() as unknown as Item,
  });
  // The strip can only now tell whether it has to scroll, since the fields have got their width.
  filter.on('initialized', () => strip.owner?.doLayout());
  return strip;
}
