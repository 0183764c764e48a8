/*
 * Opens a lookup item, whose Search button shows a list in a dialog, and follows it until a row is
 * taken or the dialog closes. The forms share one widget with twelve parcels, while a lookup
 * without a widget shows a message instead.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { item } from '#server/builders/forms';
import { column, widget } from '#server/builders/widgets';
import '#modules/jqui_VQ_VIEW_BASE';
import { openItems } from './openItems';

/**
 * With ten rows to a page, P-12 would be on the second page. The text "P-1" leaves only P-1, P-10,
 * P-11 and P-12, so it shows on the first.
 */
const parcels = widget('PARCELS', 'LIST', {
  records: Array.from({ length: 12 }, (_, index) => ({ NO: `P-${index + 1}` })),
  view: { FLD_RECORDS_PER_PAGE: '10', FLD_COLUMN_LIST: [column('NO')] },
});
const button = (name: string) => page.getByRole('button', { name, exact: true });
const cell = (name: string) => page.getByRole('cell', { name, exact: true });
const windows = () => page.getByRole('dialog').elements();

const open = (widgetId?: string) =>
  openItems(
    [item('PARCEL', 'LOOKUP', { widgetId, dsKeyColumnId: 'NO', plainLbl: 'Parcel' })],
    {},
    { widgets: [parcels] },
  );

test('a lookup lists what has the typed text, and takes the row that the user clicks', async () => {
  const { manager, field, control } = await open('PARCELS');
  await userEvent.type(control('PARCEL'), 'P-1');
  await button('Search').click();
  await expect.element(cell('P-12')).toBeVisible();
  expect(cell('P-2').elements()).toEqual([]);
  expect(windows()).toHaveLength(1);
  await cell('P-12').click();
  expect(windows()).toEqual([]);
  expect([field('PARCEL').shown(), manager.model.getValue('PARCEL')]).toEqual(['P-12', 'P-12']);
  // The handlers live in a registry outside the form, so the lookup has to take its own out once a
  // row is chosen.
  expect(VWEH.getHandler('PARCELS', VWEC.SELECTION_CHANGE)).toBeNull();
});

test('the list of a lookup closes by key, and with its form', async () => {
  const { manager } = await open();
  await button('Search').click();
  await expect.element(page.getByText('No widgets to choose')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  expect(windows()).toEqual([]);
  await button('Search').click();
  expect(windows()).toHaveLength(1);
  // The dialog has to go with the form, or it would stay on the page with nothing to give its row
  // to.
  manager.destroy();
  expect(windows()).toEqual([]);
});
