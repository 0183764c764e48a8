/*
 * Runs one scenario on each view of a table: the first request for records fails, the view offers
 * a button, and a press on it requests them again.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import type { Component } from '../../toolkit/base/component';
import { CalendarView } from '../calendar/calendarView';
import { ChartPanel } from '../chart/chartPanel';
import { MapView } from '../map/mapView';
import { OrgView } from '../orgChart/orgView';
import { TemplateView } from '../template/templateView';
import { TreePanel } from '../tree/treePanel';
import type { ViewSettings } from '../view';
import { answerOf, dataRequest, openViews, untilUncovered } from './viewFixture';

const views: [string, new (settings: ViewSettings) => Component][] = [
  ['calendar', CalendarView],
  ['chart', ChartPanel],
  ['map', MapView],
  ['org chart', OrgView],
  ['template', TemplateView],
  ['tree', TreePanel],
];

test.each(views)('the first load of a %s can fail, and be repeated', async (_, ViewOfType) => {
  const { market, show } = await openViews();
  // This has to come before `show`, which renders the view and so sends the first request.
  const restore = await market.answer(dataRequest, { status: 500 });
  show(ViewOfType, { FLD_CHART_TYPE: 'COLUMN2D' });
  const button = page.getByRole('button', { name: 'Try again' });
  await expect.element(button).toBeVisible();
  await untilUncovered();
  const texts = page.getByText(/This could not be loaded|No records found/).elements();
  // Hidden texts don't count. A view that failed must not also claim that it has no records.
  expect(texts.filter((text) => text.checkVisibility())).toHaveLength(1);
  await restore();
  await market.answer(dataRequest, answerOf());
  // The error's message covers the page.
  (button.element() as HTMLElement).click();
  await expect.element(button).not.toBeInTheDocument();
  // One request that failed and one from the button make two, so nothing was requested twice over.
  expect(await market.requests(dataRequest)).toHaveLength(2);
});
