import type { Locator } from 'playwright-core';
import type { BindingDriver, ListDriver } from '../binding/driver';

const wideScreen = { width: 1200, height: 800 };

const addressOf = (workspaceId: string) => `#WORKSPACE_ID=${workspaceId}`;

const next = (frame: Locator) => frame.locator('a.next');

const table: ListDriver = {
  rows: (frame) => frame.locator('tbody tr[record_curr]'),
  showNext: (frame) => next(frame).click(),
  next,
  previous: (frame) => frame.locator('a.prev'),
  sortBy: (frame, columnId) => frame.locator(`th[column_id="${columnId}"] button`).click(),
};

const lists = { PAGING: table, LIST: table, CLASSIC_GRID: table };

export const webDriver: BindingDriver = {
  binding: 'web',
  device: { viewport: wideScreen, screen: wideScreen },
  startAt: (app, workspaceId) => app.startAtHome({}, addressOf(workspaceId)),
  goTo: (page, workspaceId) =>
    page.evaluate((address) => {
      location.hash = address;
    }, addressOf(workspaceId)),
  frame: (page, widgetId) =>
    page.locator('.web-widget', { has: page.locator(`[item_id="WGT_${widgetId}"]`) }),
  dialogs: (page) => page.getByRole('dialog'),
  loadingSigns: (page) => page.locator('.page-mask'),
  lacks: ['EMPTY'],
  lists,
  exemptions: Object.fromEntries(
    Object.keys(lists).map((viewType) => [
      `a ${viewType} list raises the events of a row with its record`,
      'Only links, buttons and menus raise events, and each hands over one object.',
    ]),
  ),
};
