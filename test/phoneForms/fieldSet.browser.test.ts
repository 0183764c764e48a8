/*
 * Checks how a field set folds and unfolds, by taps and by code, and how folding works together
 * with validation. The tests open forms whose sets start folded, switch them through the manager
 * or the heading, and read from the fields inside whether they are shown. Validation can open a
 * folded set to reveal an invalid field, while a hidden set is left out of it.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VFEC } from '#forms/formEvents';
import { group, item, mandatory, rows } from '#server/builders/forms';
import { formOf, openFirst } from './fixtures';

/**
 * The first indicator makes a set foldable and the second makes it start folded. Without the
 * first, the second has no effect, as the last test shows.
 */
const folded = { plainLbl: 'Address', collapsibelInd: 'Y', collapsibleFirstInd: 'Y' };

test('a tap, even a double one, and code fold a field set, and each change raises one event', async () => {
  const row = formOf([group('SET', 'FIELD-SET', [item('CITY', 'TEXT')], folded)]);
  const { manager, field } = await openFirst([formOf([rows(row, 2)]), row]);
  const events: unknown[] = [];
  for (const event of [VFEC.EXPANDED, VFEC.COLLAPSED]) {
    manager.registerHandler(event, 'SET', (_form, ...given) => events.push(given));
  }
  const shown = () => [0, 1].map((index) => field('CITY', index).isShown());
  expect(shown()).toEqual([false, false]);

  // This is the heading in row 1. A double tap has to leave its set open, so the second click must
  // not fold it again.
  await page.getByRole('button', { name: 'Address', expanded: false }).last().dblClick();
  expect(shown()).toEqual([false, true]);
  // Code without an index reaches row 0 here, and row 1 stays open. The four calls make two
  // changes, so the repeated true and the repeated false raise no event.
  for (const isOpen of [true, true, false, false]) manager.setAreaExpanded(['SET'], isOpen);
  expect(shown()).toEqual([false, true]);
  expect(events).toEqual([
    [VFEC.EXPANDED, 'SET', 1, row.id],
    [VFEC.EXPANDED, 'SET', 0, row.id],
    [VFEC.COLLAPSED, 'SET', 0, row.id],
  ]);
});

test('folded field sets open around an invalid field, and a hidden one is not checked', async () => {
  const inner = group('INNER', 'FIELD-SET', [mandatory('CITY', 'TEXT')], folded);
  const { manager, field } = await openFirst([
    formOf([group('OUTER', 'FIELD-SET', [inner], { ...folded, visibleInd: 'N' })]),
  ]);
  expect(manager.isFormValid()).toBe(true);
  manager.setVisibleFields(['OUTER'], true);
  // The order in the array matters: isFormValid runs first and unfolds both sets around CITY, and
  // isShown then reads the result.
  expect([manager.isFormValid(), field('CITY').isShown()]).toEqual([false, true]);
});

test('code folds a field set in which the user has started an invalid entry', async () => {
  const city = mandatory('CITY', 'TEXT', { minLength: '3' });
  const { manager, field } = await openFirst([formOf([group('SET', 'FIELD-SET', [city], folded)])]);
  manager.setAreaExpanded(['SET'], true);
  // Two characters are too few for a minimum of three. The invalid entry must neither stop the
  // folding nor get lost from the model.
  await userEvent.fill(field('CITY').control(), 'Pu');
  manager.setAreaExpanded(['SET'], false);
  expect([field('CITY').isShown(), manager.getModelData().CITY]).toEqual([false, 'Pu']);
});

test('a field set without a toggler stays open, and its heading runs no script', async () => {
  const plainLbl = '<b>Goods</b><img src="x" onerror="document.title = 1">';
  const { manager, field, all, one } = await openFirst([
    formOf([
      group('SET', 'FIELD-SET', [item('CITY', 'TEXT')], { plainLbl, collapsibleFirstInd: 'Y' }),
    ]),
  ]);
  manager.setAreaExpanded(['SET'], false);
  expect([field('CITY').isShown(), one('h3 b').textContent]).toEqual([true, 'Goods']);
  // No button means that the heading has no toggler, and the image's onerror is gone while the
  // bold text remains.
  expect(all('button, [onerror]')).toEqual([]);
  manager.setPanelTitle('SET', 'Services');
  await expect.element(page.getByRole('group', { name: 'Services' })).toBeVisible();
});
