/*
 * Checks how the rows of a repeated item become one printed text, and when the item as a whole
 * counts as hidden. A helper fills a real screen view row by row, and the tests compare the
 * visibility and the text that come out.
 */
import { expect, test } from 'vitest';
import { FormScreenView } from '../screenView/formScreenView';
import { printedRecord } from './printedRecord';

type Row = string | undefined;

/**
 * Returns what an export contains of PORT, which is hidden in these rows. Each row also has a CITY.
 */
function printedPort(ports: Row[], hiddenRows: number[], isShownAtFirst = true) {
  const view = new FormScreenView('F');
  const visibleInd = isShownAtFirst ? 'Y' : 'N';
  view.updateItemInfo({ formId: 'R', itemId: 'CITY', visibleInd: 'Y' });
  view.updateItemInfo({ formId: 'R', itemId: 'PORT', visibleInd });
  for (const [index, port] of ports.entries()) {
    view.updateScreenViewData('R', 'CITY', 'Pune', index, 'R');
    if (port) view.updateScreenViewData('R', 'PORT', port, index, 'R');
  }
  // The rows listed get the opposite of the initial visibility, so for an item that starts hidden,
  // they are the ones shown.
  for (const index of hiddenRows) view.updateVisibility('R', 'PORT', !isShownAtFirst, index, 'R');
  const { VISIBLE_IND, screenViewData } =
    printedRecord(view.getFormScreenView()).SVC['R|||PORT'] ?? {};
  return [VISIBLE_IND, screenViewData];
}

// In the fourth case, leaving out row 0 removes the only port, which gives '--', but row 1 is
// still visible, hence 'Y'.
test.each([
  [['JNPT', 'Kandla'], [], 'Y', 'JNPT, Kandla'],
  [[undefined, 'Kandla'], [], 'Y', '--, Kandla'],
  [['JNPT', 'Kandla'], [1], 'Y', 'JNPT'],
  [['JNPT', undefined], [0], 'Y', '--'],
  [['JNPT', 'Kandla'], [0, 1], 'N', '--'],
])('the ports %j are printed without those of the rows %j', (ports, hidden, isVisible, text) => {
  expect(printedPort(ports, hidden)).toEqual([isVisible, text]);
});

test('an item that one row alone has brought up is printed for that row', () => {
  expect(printedPort(['JNPT', 'Kandla'], [1], false)).toEqual(['Y', 'Kandla']);
});
