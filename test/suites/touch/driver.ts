import type { Locator } from 'playwright-core';
import { byAddress } from '../binding/byAddress';
import type { BindingDriver, ListDriver } from '../binding/driver';

const more = (frame: Locator) => frame.locator('[id$="_MORE_BTN"]');

const table: ListDriver = {
  rows: (frame) => frame.locator('tr[data-json]'),
  showNext: (frame) => more(frame).click(),
  next: more,
  sorter: (frame, columnId) => frame.locator(`.${columnId}-thead`),
};

const refuse = () => Promise.reject(new Error('A plain list has neither pages nor columns.'));

const plainList: ListDriver = {
  rows: (frame) => frame.locator('li'),
  showNext: refuse,
  sorter: () => {
    throw new Error('A plain list has no columns.');
  },
  showsAll: true,
};

/** The cases in which a touch list behaves differently, with the reasons. */
const tableExemptions = {
  'sorts all its records, up and down': 'A touch list sorts the rows on the screen.',
  'asks before another order takes what the user has typed into a row':
    'A touch list sorts the rows on the screen, which keep what stands in them.',
  'raises the events of a row with its record':
    'A tap on a row shows its details. Only elements that business code has marked raise events.',
};

const plainListExemptions = {
  'loads page after page': 'It shows all records at once.',
  'tells once that a page has failed, and can ask again': 'It shows all records at once.',
  'sorts all its records, up and down': 'It has no columns to sort by.',
  'asks before another order takes what the user has typed into a row':
    'It has no columns to sort by.',
  "sorts once at a double tap, and a script's button in it counts both":
    'It has no columns to sort by.',
  'raises the events of a row with its record':
    'A tap runs the handler that is registered for the view, and raises no event.',
};

const exemptionsOf = (viewType: string, exemptions: Record<string, string>) =>
  Object.fromEntries(
    Object.entries(exemptions).map(([name, reason]) => [`a ${viewType} list ${name}`, reason]),
  );

export const touchDriver: BindingDriver = {
  ...byAddress,
  binding: 'touch',
  frame: (page, widgetId) => page.locator(`.app-Container[id="${widgetId}"]`),
  loadingSigns: (page) => page.locator('.loading-sign'),
  lists: { PAGING: table, LIST: table, CLASSIC_GRID: plainList },
  exemptions: {
    'a dialog gives the answer to business code, once':
      'In a question of the type CONFIRMATION, Yes runs okHandler, and No runs yesHandler.',
    ...exemptionsOf('PAGING', tableExemptions),
    ...exemptionsOf('LIST', tableExemptions),
    ...exemptionsOf('CLASSIC_GRID', plainListExemptions),
  },
};
