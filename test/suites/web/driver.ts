/*
 * Tells the shared binding cases how to find the parts of a widget on a web page, such as its
 * rows, pager and sort buttons. It also names the cases that don't apply here, with the reasons.
 */
import type { Locator } from 'playwright-core';
import { byAddress } from '../binding/byAddress';
import type { BindingDriver, ListDriver } from '../binding/driver';

const next = (frame: Locator) => frame.locator('a.next');

const table: ListDriver = {
  rows: (frame) => frame.locator('tbody tr[record_curr]'),
  showNext: (frame) => next(frame).click(),
  next,
  previous: (frame) => frame.locator('a.prev'),
  sorter: (frame, columnId) => frame.locator(`th[column_id="${columnId}"] button`),
  rowWithField:
    '<tr><td><input class="note" data-input="true" column_id="CITY" record_curr="{{RECORD_CURR}}"></td></tr>',
};

/**
 * The keys also build the exemptions below, one for each list type.
 */
const lists = { PAGING: table, LIST: table, CLASSIC_GRID: table };

export const webDriver: BindingDriver = {
  ...byAddress,
  binding: 'web',
  // The id is on an element inside the widget, so the frame is the widget that contains it.
  frame: (page, widgetId) =>
    page.locator('.web-widget', { has: page.locator(`[item_id="WGT_${widgetId}"]`) }),
  loadingSigns: (page) => page.locator('.page-mask'),
  lacks: ['EMPTY'],
  lists,
  exemptions: {
    'a screen reader hears which screen has opened, also on the way back':
      "The page's title names it, and the link that led there keeps the focus.",
    ...Object.fromEntries(
      Object.keys(lists).map((viewType) => [
        `a ${viewType} list raises the events of a row with its record`,
        'Only links, buttons and menus raise events, and each hands over one object.',
      ]),
    ),
  },
};
