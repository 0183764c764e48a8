/*
 * Measures how long each grid takes to draw a page of 45 records, and to scroll one step in a list
 * of 10,000. The grids take turns in the same box: each is drawn, awaited until the number of an
 * expected record appears in the text, then closed and removed. The global measure runs it all and
 * returns the medians with the element counts of our own grid.
 */
import '../../src/core/styles/styles';
import { createParcels } from '../records';
import { medians, nextFrame, type Times, timeOf } from '../timing';
import { agGrid } from './agGrid';
import { type GridContender, rowHeight } from './contender';
import { ownGrid } from './ownGrid';
import { tabulatorGrid } from './tabulatorGrid';

const contenders = { own: ownGrid, tabulator: tabulatorGrid, agGrid };

const page = createParcels(45);
const shortList = createParcels(1000);
const longList = createParcels(10_000);
const scrollSteps = 50;
const drawingLimit = 20_000;

const box = document.querySelector('main') as HTMLElement;

/** Resolves with the frame that shows this text. */
async function untilShown(text = ''): Promise<void> {
  const limit = performance.now() + drawingLimit;
  // At least one frame passes even if the text is already there.
  do {
    if (performance.now() > limit) throw new Error(`No row shows ${text}.`);
    await nextFrame();
  } while (!box.textContent?.includes(text));
}

async function tryPage(contender: GridContender): Promise<Times> {
  // The grid is created within the timed function, which replaces this with the grid's own close.
  let close = () => {};
  const draw = () => {
    ({ close } = contender(box, { parcels: page, isPage: true }));
  };
  const time = await timeOf(draw, () => untilShown(page[10]?.NO));
  close();
  box.replaceChildren();
  return { 'first page': time };
}

/** Returns the total time of all steps, and the number of elements on the page afterwards. */
async function scrollThrough(contender: GridContender, parcels = longList) {
  const grid = contender(box, { parcels, isPage: false });
  await untilShown(parcels[10]?.NO);
  // One more frame passes before the clock starts for the first step.
  await nextFrame();
  const rowsInSight = Math.floor(box.clientHeight / rowHeight);
  let time = 0;
  for (let step = 1; step <= scrollSteps; step++) {
    // Each step moves by a full box: with 20 rows in sight, step 3 goes to row 60.
    const row = step * rowsInSight;
    // Drops the promise that a grid may return, so that the shown text alone decides when the step
    // ends.
    const scroll = () => void grid.scrollTo(row);
    time += await timeOf(scroll, () => untilShown(parcels[row]?.NO));
  }
  // Counted before closing, while the grid is still scrolled to its last position.
  const elements = box.querySelectorAll('*').length;
  grid.close();
  box.replaceChildren();
  return { time, elements };
}

async function measure(tries: number) {
  const names = Object.keys(contenders);
  const runs = Object.values(contenders).map((contender) => async () => ({
    ...(await tryPage(contender)),
    'scroll step': (await scrollThrough(contender)).time / scrollSteps,
  }));
  const times = await medians(runs, tries);
  // The counts are not times, so one run for each length is enough.
  const few = await scrollThrough(ownGrid, shortList);
  const many = await scrollThrough(ownGrid);
  return {
    times: Object.fromEntries(names.map((name, place) => [name, times[place]])),
    elements: [few.elements, many.elements],
  };
}

Object.assign(globalThis, { measure });
