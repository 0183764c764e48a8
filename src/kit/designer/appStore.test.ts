/*
 * Covers how a store answer becomes a refusal to show, and how the catalogue is searched once the
 * designer's own apps are taken out.
 */
import { expect, it } from 'vitest';
import { searchApps, storeRefusal, withoutDesigner } from './appStore';

// A warning list decides the dialog even when the reply type is ERROR.
it.each([
  [{ REPLY_TYPE: 'SUCCESS', ERR_MESS: 'No' }, undefined],
  [{ REPLY_TYPE: 'ERROR', ERR_MESS: 'No' }, ['ERROR', 'LBL_ERROR', 'No']],
  [{ success: 'true', ERR_MESS: 'No' }, undefined],
  [{ success: 'false', ERR_MESS: 'No' }, ['ERROR', 'LBL_ERROR', 'No']],
  [{ success: false }, ['ERROR', 'LBL_ERROR', '']],
  [
    { REPLY_TYPE: 'ERROR', WARNING_LIST: [{ WARN_MESSAGE: 'One' }, { WARN_MESSAGE: 'Two' }] },
    ['WARNING', 'WARNING', 'One'],
  ],
])('the answer %j is refused with %j', (answer, refusal) => {
  const found = storeRefusal(answer);
  expect(found && [found.dialogType, found.titleKey, found.message]).toEqual(refusal);
});

it('finds apps by their names in the category, but never those of the designer', () => {
  const app = (WIDGET_ID: string, WGT_DISPLAY_NM?: string, PRODUCT_CATEGORY = 'PAY') => ({
    ...{ WIDGET_ID, WGT_DISPLAY_NM, PRODUCT_CATEGORY },
  });
  // C has no name and E has null; both must be passed over without an error.
  const apps = [
    ...[app('A', 'Open Orders'), app('B', 'orders', 'BUY'), app('C'), app('D', 'Claims')],
    app('E', null as never),
  ];
  // Its name matches the search, so only its id keeps it out of the results.
  const own = app('DYV_FORM_WGT', 'Order');
  const catalogue = withoutDesigner({
    WIDGET_META_DATA: Object.fromEntries([...apps, own].map((one) => [one.WIDGET_ID, one])),
  });
  // The capitals show that case is ignored on both sides.
  const found = (category: string) =>
    searchApps(catalogue, category, 'ORDER').map(({ WIDGET_ID }) => WIDGET_ID);
  expect([found('ALL'), found('PAY')]).toEqual([['A', 'B'], ['A']]);
});
