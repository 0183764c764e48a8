/*
 * Checks which text an empty list shows, and which source wins when several offer one. The bundles
 * are filled once, and each row of the table then pairs an answer of the server with the settings
 * that differ from the common ones. Together the rows cover refusals, filtered lists and plain
 * empty ones.
 */
import { beforeAll, expect, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { emptyTextFor } from './emptyText';

const answer = (value: object) => ({ response: { value } });
const none = answer({ ALL_RECORDS: [] });
const refused = (ENTL_ERROR: string) => answer({ ADDITIONAL_DATA: { ENTL_ERROR } });

beforeAll(() => {
  VRB.addBundle('widget', {
    OWN_NO_DATA_MSG: 'No orders',
    OWN_FILTER_NO_DATA_MSG: 'No such orders',
  });
  VRB.addBundle(VRB.getFWBundleKey(), {
    NO_DATA_MSG: 'Nothing',
    FILTER_NO_DATA_MSG: 'Nothing like that',
    L1_ENTL_ERROR: 'Ask for orders',
    NOT_YOURS: 'Not yours',
    NOT_ENTITLED_WIDGET: 'No access',
  });
});

test.each([
  ['no rows', none, {}, 'No orders'],
  ['no rows behind a filter', none, { isFiltered: true }, 'No such orders'],
  ['no rows, in a widget without texts', none, { systemViewId: 'X' }, 'Nothing'],
  ['no rows, but a text of its own', none, { systemViewId: 'X', emptyText: ' Soon ' }, 'Soon'],
  ['no rows, and a blank text', none, { systemViewId: 'X', emptyText: '  ' }, 'Nothing'],
  ['no such filter', none, { systemViewId: 'X', isFiltered: true }, 'Nothing like that'],
  ['a failure', undefined, {}, 'No orders'],
  ['a refusal', refused('NOT_YOURS'), { isFiltered: true }, 'Ask for orders'],
  ['a refusal of another widget', refused('NOT_YOURS'), { widgetId: 'L2' }, 'Not yours'],
  ['an unknown refusal', refused('Y'), { widgetId: 'L2' }, 'No access'],
])('a list with %s has the fitting text', (_, given, more, text) => {
  // The settings of a row are spread last, so they override these. For L1, the text L1_ENTL_ERROR
  // beats the refusal's own NOT_YOURS. L2 has no such text, so there the refusal's code finds the
  // text.
  const source = { isFiltered: false, widgetId: 'L1' };
  const texts = { bundle: 'widget', systemViewId: 'OWN' };
  expect(emptyTextFor({ answer: given, ...source, ...texts, ...more })).toBe(text);
});
