/*
 * Opens a list of bookings with a date filter above it, and follows the range of days that its
 * requests carry. openBookings shows the widget, waits until the filter form is initialized, and
 * returns the widget, access to the filter fields, and daysSent. The count given to daysSent
 * includes the requests from the start on, so the test has to raise it by one after each step that
 * loads the list.
 */
import '#modules/GLOBAL_DATE_FILTER';
import '#modules/MV_jqm_LIST';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { FormManager } from '#forms/manager/formManager';
import { $ } from '#kit/document/jquery';
import { yearIn } from '#server/core/indiaTime';
import type { MultiView } from '#touch/widgets/multiView/multiView';
import type { Portlet } from '#touch/widgets/portlet/portlet';
import { showWidget } from '#touch/widgets/single/showWidget';
import '#touch/widgets/widgets';
import '#touch/wrapper/widgetWrapper';
import { openMarket } from '../market/market';
import { touch } from '../suites/touch/forms/driver';

const find = (selector: string) => document.querySelector(selector) as HTMLElement;

/** Opens the list of bookings, and waits for the date filter above it. */
async function openBookings() {
  await page.viewport(360, 780);
  const market = await openMarket({}, 'touch1');
  // The input stands for a form above the widget and gets the focus before the widget is shown.
  document.body.innerHTML = '<div id="app"><input><main></main></div>';
  find('input').focus();
  const host = find('main');
  // Removal through jQuery also drops the data and handlers that jQuery keeps for these elements.
  onTestFinished(() => {
    $(host).remove();
  });
  showWidget(host, { WIDGET_ID: 'BOOKINGS_APP' });
  // Until the filter is drawn, find gives null and the destructuring throws. waitFor takes that as
  // a failed try and repeats it.
  const filter = await vi.waitFor(() => {
    const { parentCt } = find('#WUX_FILTER_FORM');
    const { formManager } = parentCt as unknown as { formManager: FormManager };
    expect(formManager.isInitialized).toBe(true);
    return formManager;
  });
  const { mvConf: widget } = find('#BOOKINGS_APP').parentCt as Portlet;
  const request = { WIDGET_ID: 'BOOKINGS_APP', INPUT_ACTION: 'INIT_DATA_ACTION' };
  return {
    widget: widget as MultiView,
    field: (name: string) => touch.field(filter, `FILTER_${name}`),
    /** Returns the days of the last request, once this many requests have been answered. */
    async daysSent(count: number) {
      const requests = await market.untilRequested(request, count);
      await market.untilAnswered();
      const { FILTER_DATE_VALUE_DATE, FILTER_DATE_VALUE_DATE2 } = requests.at(-1)?.fields ?? {};
      return [FILTER_DATE_VALUE_DATE, FILTER_DATE_VALUE_DATE2];
    },
  };
}

test('a widget asks for its default range, then for that of the user, and keeps the filter', async () => {
  const { widget, field, daysSent } = await openBookings();
  // Before the user chooses anything, both ends go out as '-1' and not as written days.
  expect(await daysSent(1)).toEqual(['-1', '-1']);
  // The filter is drawn late, when the user may already be typing in a form above it.
  expect(document.activeElement).toBe(find('input'));

  await field('COMBO').enter('This year');
  await page.getByRole('button', { name: 'Apply' }).click();
  // The year is taken by India's clock, which around New Year can differ from the browser's own
  // zone.
  const year = yearIn(new Date());
  const days = [`01/01/${year}`, `31/12/${year}`];
  expect(await daysSent(2)).toEqual(days);

  // A refresh sends a third request, which must carry the chosen range and not fall back to the
  // default.
  widget.refreshWidget();
  expect(await daysSent(3)).toEqual(days);
  expect(field('COMBO').shown()).toBe('This year');
  // The order of the two children shows that the filter lies above the list.
  const [filter, list] = find('#BOOKINGS_APP .widget-content').children;
  expect(filter).toBe(find('#WUX_FILTER_FORM').closest('.widget-date-filter'));
  expect(list?.querySelector('table')).not.toBeNull();
});
