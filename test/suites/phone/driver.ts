import type { Locator } from 'playwright-core';
import { widgetFrame } from '../../journeys/stage';
import { byAddress } from '../binding/byAddress';
import type { BindingDriver, ListDriver } from '../binding/driver';

const item = (id: string) => (frame: Locator) => frame.locator(`[data-item-id="${id}"]`);

/**
 * All lists of the phone draw their rows and their head in the same way. They only differ in the controls for pages.
 */
const table = (
  next: (frame: Locator) => Locator,
  previous?: (frame: Locator) => Locator,
): ListDriver => ({
  rows: (frame) => frame.locator('[data-grid-records]'),
  showNext: (frame) => next(frame).click(),
  next,
  previous,
  sorter: (frame, columnId) =>
    frame.locator(`th[data-column-linked=${columnId}] [data-action=column-sorter]`),
});

export const phoneDriver: BindingDriver = {
  ...byAddress,
  binding: 'phone',
  frame: widgetFrame,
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
