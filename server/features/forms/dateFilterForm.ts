import { choice, group, item, type Option } from '../../builders/forms';
import { viewOf } from '../../builders/widgets';
import type { Context } from '../../core/marketplace';
import type { Fields } from '../../core/transport/request';
import { type DateRange, usualRanges } from './dateRanges';
import { frameworkForm } from './frameworkForm';

/**
 * Returns the ranges of the view. A view that the user has saved isn't declared, and has the ranges of its widget.
 * The form also opens without a view.
 */
function rangesOf({ VIEW_ID, WIDGET_ID = '' }: Fields, { widgets, now }: Context): DateRange[] {
  if (!VIEW_ID && !WIDGET_ID) return usualRanges(now());
  const views = [...widgets.values()].map(viewOf);
  const view =
    views.find((one) => one?.VIEW_ID === VIEW_ID) ??
    viewOf(widgets.get(WIDGET_ID) ?? { id: WIDGET_ID });
  return (view?.FLD_POSSIBLE_DATE_FILTERS || []) as DateRange[];
}

const optionOf = (
  { FROM_DATE = '', TO_DATE = '', DISPLAY_NM }: DateRange,
  index: number,
): Option => ({
  rawKey: `${FROM_DATE}|${TO_DATE}|${index}`,
  rawValue: DISPLAY_NM ?? (FROM_DATE === '-1' ? 'ALL_DATES' : `${FROM_DATE} to ${TO_DATE}`),
});

export const dateFilterForm = frameworkForm(
  'WUX_FILTER_FORM',
  [
    item('FILTER_LABEL', 'LABEL'),
    choice('FILTER_RADIO1', 'RADIO_GROUP', { Y: 'USUAL_RANGE' }, { hideLabel: 'Y' }),
    item('FILTER_COMBO', 'COMBO'),
    choice('FILTER_RADIO2', 'RADIO_GROUP', { Y: 'OWN_RANGE' }, { hideLabel: 'Y' }),
    item('FILTER_FROMDATE', 'DATE'),
    item('FILTER_TODATE', 'DATE'),
    group('FILTER_COMPOSITE', 'FORMCOMPOSIT', [
      item('FILTER_BUTTON', 'BUTTON'),
      item('FILTER_BUTTON_RESET', 'BUTTON'),
    ]),
  ],
  // The ranges depend on the view, but the app keeps a definition only by its form id. So they are requested
  // separately.
  { dataDriven: { FILTER_COMBO: (fields, context) => rangesOf(fields, context).map(optionOf) } },
);
