import { expect } from 'vitest';
import type { WidgetParts } from '#server/builders/widgets';
import { slot } from '#server/builders/workspaces';
import { parcelList, parcels } from '#server/features/gallery/parcels';
import type { BindingDriver, ListDriver } from './driver';
import { openStage, plainWidget, stacked } from './stage';

const commonView = {
  // The 120 parcels give two pages of this size and a shorter one.
  INITIAL_RECORDS_COUNT: '45',
  FLD_RECORDS_PER_PAGE: '45',
  // Some bindings only report clicks on rows that can be selected.
  FLD_SELECTION_TYPE: 'ROW_SINGLE',
};

const code = `
  vq.setLogEnable(false);
  globalThis.heard = [];
  const hear = (name, count) => {
    VWEH.registerHandler('L1', name, (...given) => { heard.push([name, ...given.slice(0, count)]); });
  };
  // Some bindings tell more after these.
  hear('cellclick', 3);
  hear('rowclick', 2);`;

/** Returns the numbers of the parcels from one index up to another. */
export const numbers = (start: number, end: number) =>
  parcels.slice(start, end).map(({ NO }) => NO);

/** Opens a marketplace with a list of parcels in the workspace "WS1", and no list in "WS2". */
export async function openListStage(
  driver: BindingDriver,
  viewType: string,
  list: ListDriver,
  parts: WidgetParts = {},
) {
  const listed = parcelList('L1', viewType, { ...parts, view: { ...commonView, ...parts.view } });
  const other = plainWidget(driver, 'W2');
  const stage = await openStage(driver, {
    widgets: [listed, other],
    // Only this many rows are visible, so a page is much longer than the list.
    workspaces: [stacked('WS1', slot(listed, { NO_OF_ROWS: '12' })), stacked('WS2', other)],
    modules: { WSPACE_WS1: code },
  });
  const listFrame = stage.frame('L1');
  const rows = list.rows(listFrame);
  const shownNumbers = async () =>
    (await rows.allInnerTexts()).map((text) => text.match(/N-\d{3}/)?.[0] ?? text);

  /** Returns the numbers of the visible parcels, followed by the expected ones further down. */
  async function numbersFrom(wanted: string[]): Promise<string[]> {
    const shown = await shownNumbers();
    const start = shown.indexOf(wanted[0] ?? '');
    if (!list.drawsInSight || start < 0) return shown;
    const inSight = shown.slice(start);
    return [...inSight, ...wanted.slice(inSight.length)];
  }

  return {
    ...stage,
    listFrame,
    rows,
    /** Waits until the rows show the parcels with these numbers, in this order. */
    expectRows: (wanted: string[]) => expect.poll(() => numbersFrom(wanted)).toEqual(wanted),
    /** Returns the index of the first record of each request for rows so far. */
    requestedStarts: () =>
      stage.server.requests
        .filter(({ fields }) => fields.INPUT_ACTION === 'INIT_DATA_ACTION')
        .map(({ fields }) => Number(fields.start ?? 0)),
  };
}

export type ListStage = Awaited<ReturnType<typeof openListStage>>;
