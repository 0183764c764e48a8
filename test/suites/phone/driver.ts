import type { Locator } from 'playwright-core';
import { widgetFrame } from '../../journeys/stage';
import type { BindingDriver, ListDriver } from '../binding/driver';

const wideScreen = { width: 1200, height: 800 };

const addressOf = (workspaceId: string) => `#WORKSPACE_ID=${workspaceId}`;

const item = (id: string) => (frame: Locator) => frame.locator(`[data-item-id="${id}"]`);

/** All the phone's lists draw their rows and their head alike, and differ in the controls for pages. */
const table = (
  next: (frame: Locator) => Locator,
  previous?: (frame: Locator) => Locator,
): ListDriver => ({
  rows: (frame) => frame.locator('[data-grid-records]'),
  showNext: (frame) => next(frame).click(),
  next,
  previous,
  sortBy: (frame, columnId) =>
    frame.locator(`th[data-column-linked=${columnId}] [data-action=column-sorter]`).click(),
});

export const phoneDriver: BindingDriver = {
  binding: 'phone',
  device: { viewport: wideScreen, screen: wideScreen },
  startAt: (app, workspaceId) => app.startAtHome({}, addressOf(workspaceId)),
  goTo: (page, workspaceId) =>
    page.evaluate((address) => {
      location.hash = address;
    }, addressOf(workspaceId)),
  frame: widgetFrame,
  dialogs: (page) => page.getByRole('dialog'),
  loadingSigns: (page) => page.locator('[data-item-id="load-mask"]'),
  lists: {
    PAGING: table((frame) => item('load_more')(frame).getByRole('button')),
    LIST: table(item('load_next'), item('load_prev')),
    CLASSIC_GRID: table(
      (frame) => frame.locator('.next:not(.disabled) > [data-page]'),
      (frame) => frame.locator('.previous > [data-page]'),
    ),
  },
};
