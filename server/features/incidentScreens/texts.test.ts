/*
 * Checks that the titles of the incident screens' widgets and the columns of their tables have an
 * entry in the marketplace's `fulfilment` texts. The widgets are joined for the first user, and
 * the keys without a text must come out as an empty list.
 */
import { expect, test } from 'vitest';
import { titleOf, viewOf, type Widget } from '../../builders/widgets';
import { joinScreens } from '../../core/join';
import { openMarketplace } from '../../core/marketplace';
import { users } from '../../users';
import { features } from '..';
import { incidentScreens } from '.';

const marketplace = openMarketplace(features, users);

/** Templates and charts show no column by its name. */
function columnsOf(one: Widget): Record<string, string>[] {
  // A widget without a view passes as a table here, and the empty default list keeps it from
  // adding columns.
  const { FLD_VIEW_TYPE, TEMPLATE_ID = 'NONE', FLD_COLUMN_LIST = [] } = viewOf(one) ?? {};
  const isTable = FLD_VIEW_TYPE !== 'CHART' && TEMPLATE_ID === 'NONE';
  return isTable ? (FLD_COLUMN_LIST as Record<string, string>[]) : [];
}

test('every widget and every column of a table has a name', () => {
  const { texts } = marketplace;
  const { widgets } = joinScreens({ incidentScreens }, users[0]);
  const named = [...widgets.values()].flatMap((one) => [
    titleOf(one) ?? '',
    ...columnsOf(one).map(({ FLD_COLUMN_DISPLAY_NAME_KEY: name }) => `LBL_${name}`),
  ]);
  expect([...new Set(named)].filter((key) => !texts.fulfilment?.[key])).toEqual([]);
});
