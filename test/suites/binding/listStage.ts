import { expect } from 'vitest';
import { type WidgetParts, widget } from '#server/builders/widgets';
import { parcelList, parcels } from '#server/features/gallery/parcels';
import type { BindingDriver, ListDriver } from './driver';
import { openStage, stacked } from './stage';

/** The 120 parcels fill two such pages and a shorter one. */
const pageSizes = { INITIAL_RECORDS_COUNT: '45', FLD_RECORDS_PER_PAGE: '45' };

const code = `
  vq.setLogEnable(false);
  globalThis.heard = [];
  for (const name of ['cellclick', 'rowclick']) {
    VWEH.registerHandler('L1', name, (...given) => { heard.push([name, ...given]); });
  }`;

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
  const listed = parcelList('L1', viewType, { ...parts, view: { ...pageSizes, ...parts.view } });
  const other = widget('W2', 'EMPTY');
  const stage = await openStage(driver, {
    widgets: [listed, other],
    workspaces: [stacked('WS1', listed), stacked('WS2', other)],
    modules: { WSPACE_WS1: code },
  });
  const listFrame = stage.frame('L1');
  const rows = list.rows(listFrame);
  const shownNumbers = async () =>
    (await rows.allInnerTexts()).map((text) => text.match(/N-\d{3}/)?.[0]);
  return {
    ...stage,
    listFrame,
    rows,
    /** Waits until the rows show the parcels with these numbers, in this order. */
    expectRows: (wanted: string[]) =>
      expect.poll(shownNumbers, { timeout: 15_000 }).toEqual(wanted),
    /** Returns the index of the first record of each request for rows so far. */
    requestedStarts: () =>
      stage.server.requests
        .filter(({ fields }) => fields.INPUT_ACTION === 'INIT_DATA_ACTION')
        .map(({ fields }) => Number(fields.start)),
  };
}

export type ListStage = Awaited<ReturnType<typeof openListStage>>;
