/*
 * Declares the checks for one view type of a binding, on a list of 120 parcels that loads 45 at a
 * time. Tests open a stage with `open` or `openAtFirstPage`, operate the list through its
 * `ListDriver`, and compare the rows with slices of `parcels`. The optional members of the driver
 * decide which records a test expects after a page has loaded, and whether some checks run. The
 * requests that the server has received show what the list asked for, and how often.
 */
import { expect, it } from 'vitest';
import { button, column, inlineTemplate, type WidgetParts } from '#server/builders/widgets';
import { parcels } from '#server/features/gallery/parcels';
import { expectNoLeftovers } from '../../journeys/leftovers';
import type { BindingDriver, ListDriver } from './driver';
import { type ListStage, numbers, openListStage } from './listStage';
import { hostileText } from './stage';

const rowTemplate = {
  TEMPLATE_ID: 'T1',
  TEMPLATE_CONFIG: inlineTemplate('<p>{{record.1.VALUE}}</p>'),
};

/** Checks that there is one dialog and no loading sign, and closes the dialog. */
async function dismissFailure({ dialogs, loadingSigns, atRest }: ListStage): Promise<void> {
  // A second dialog could follow the first, so they are counted once the page is at rest. The same
  // holds after the click, when none may come back.
  await dialogs.first().waitFor();
  await atRest();
  expect(await dialogs.count()).toBe(1);
  await dialogs.getByText(/^ok$/i).click();
  await atRest();
  expect(await dialogs.count()).toBe(0);
  expect(await loadingSigns.count()).toBe(0);
}

export function listCases(driver: BindingDriver, viewType: string, list: ListDriver): void {
  // The later pages are the records from 45 up to 90, and from 90 up to 120.
  const firstPage = numbers(0, list.showsAll ? 120 : 45);
  const open = (parts?: WidgetParts) => openListStage(driver, viewType, list, parts);

  async function openAtFirstPage() {
    const stage = await open();
    await stage.startAt('WS1');
    await stage.expectRows(firstPage);
    return stage;
  }

  // A list that grows keeps its earlier rows, so `withPage(45, 90)` gives the records from 0 up to
  // 90. Otherwise it gives those from 45. That also suits a list that draws only visible rows, as
  // `expectRows` ignores rows above the first expected one.
  const grows = !list.previous && !list.drawsInSight;
  /** Returns the records that the list shows once it has loaded these. */
  const withPage = (start: number, end: number) => numbers(grows ? 0 : start, end);

  it(`a ${viewType} list loads page after page`, async () => {
    const { listFrame, expectRows, requestedStarts, errors } = await openAtFirstPage();
    await list.showNext(listFrame);
    await expectRows(withPage(45, 90));
    await list.showNext(listFrame);
    await expectRows(withPage(90, 120));
    // A list that draws only visible rows requests the records on both sides of them.
    if (!list.drawsInSight) expect(requestedStarts()).toEqual([0, 45, 90]);
    // No records are left after the third page, so the control must be gone.
    if (list.next) expect(await list.next(listFrame).isVisible()).toBe(false);
    if (list.previous) {
      await list.previous(listFrame).click();
      await expectRows(numbers(45, 90));
    }
    expect(errors).toEqual([]);
  });

  it.runIf(grows && !list.showsAll)(
    `a ${viewType} list lacks no record if others remove some`,
    async () => {
      // This is a copy, because the test removes records and other tests need `parcels` whole.
      const records = [...parcels];
      const { startAt, listFrame, expectRows } = await open({ records });
      await startAt('WS1');
      await expectRows(firstPage);
      // The first records of the next page move to the page on the screen.
      records.splice(0, 3);
      await list.showNext(listFrame);
      // Without its first three, the record at index 90 is the former 93. Loading up to 90 thus
      // reaches 93. A list that simply went on at 45 would start with the former 48, and lack 45,
      // 46 and 47. The removed records stay on the screen.
      await expectRows(numbers(0, 93));
      await list.showNext(listFrame);
      await expectRows(numbers(0, 120));
    },
  );

  it(`a ${viewType} list sorts all its records, up and down`, async () => {
    const { startAt, listFrame, expectRows } = await open({ records: parcels.toReversed() });
    // The server has the parcels in reverse, so the list starts with those from 119 down to 75. If
    // it sorted just the loaded rows, the next step would show 75 to 119 and not 0 to 44.
    const lastPageReversed = numbers(75, 120).reverse();
    await startAt('WS1');
    await expectRows(lastPageReversed);
    await list.sorter(listFrame, 'AMT').click();
    await expectRows(firstPage);
    await list.sorter(listFrame, 'AMT').click();
    await expectRows(lastPageReversed);
  });

  it(`a ${viewType} list asks before another order takes what the user has typed into a row`, async () => {
    const note = column('NOTE', 'string', {
      FLD_COL_TEMPLATE: inlineTemplate('<input class="note"><button>Keep</button>'),
    });
    const { page, startAt, listFrame, atRest } = await open({
      view: {
        FLD_COLUMN_LIST: [column('AMT', 'float'), note],
        TEMPLATE_CONFIG: list.rowWithField,
        FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [button('SAVE')] },
      },
    });
    await startAt('WS1');
    const field = listFrame.locator('.note').first();
    await field.click();
    // The code that guards entries loads with the first field that the user reaches.
    await atRest();
    await page.keyboard.type('Chair');
    // The order may not change before the user has answered. Cancel must leave the row in place,
    // with the text in its field.
    await list.sorter(listFrame, 'AMT').click();
    const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
    await question.getByRole('button', { name: 'Cancel' }).click();
    await atRest();
    expect(await field.inputValue()).toBe('Chair');
  });

  it(`a ${viewType} list sorts once at a double tap, and a script's button in it counts both`, async () => {
    const records = parcels.slice(0, 20);
    const { page, startAt, listFrame, rows, expectRows, heard, atRest } = await open({
      records: records.toReversed(),
    });
    await startAt('WS1');
    await expectRows(numbers(0, 20).reverse());
    // The list starts in descending order. If both clicks counted, the second would reverse the
    // first and the rows would end as they began. Ascending order therefore proves that one click
    // counted.
    await list.sorter(listFrame, 'AMT').dblclick();
    await atRest();
    await expectRows(numbers(0, 20));
    await rows.first().evaluate((row) => {
      const button = document.createElement('button');
      button.textContent = 'Count';
      button.addEventListener('click', () => {
        (globalThis as unknown as { heard: string[] }).heard.push('tap');
      });
      (row.querySelector('td') ?? row).append(button);
    });
    // This drops what has been heard so far.
    await heard();
    await page.getByRole('button', { name: 'Count' }).dblclick();
    // The taps can also raise the events of the cell and the row, which go to the same list.
    const taps = (await heard()).filter((entry) => entry === 'tap');
    expect(taps).toEqual(['tap', 'tap']);
  });

  it(`a ${viewType} list raises the events of a row with its record`, async () => {
    const { listFrame, rows, expectRows, heard } = await openAtFirstPage();
    await list.showNext(listFrame);
    const shown = withPage(45, 90);
    await expectRows(shown);
    // A list that shows one page at a time starts the count of its rows again on each page.
    const counted = numbers(list.previous ? 45 : 0, 90);
    // In a list that has grown, these two rows are from different pages.
    for (const NO of [shown[2] ?? '', 'N-050']) {
      await rows.getByText(NO).click();
      // The index depends on the kind of list. `shown[2]` has index 2 in a list that grows, and
      // also in one with separate pages, where record 47 is counted from 45. In a list that draws
      // only visible rows, it is record 47 with index 47.
      const index = counted.indexOf(NO);
      const record = expect.objectContaining({ NO });
      expect(await heard()).toEqual([
        ['cellclick', 'NO', NO, record],
        ['rowclick', expect.toBeOneOf([index, String(index)]), record],
      ]);
    }
  });

  it(`a ${viewType} list tells once that its first load has failed, and can load again`, async () => {
    const stage = await open();
    const { server, page, listFrame, expectRows, requestedStarts } = stage;
    for (const reply of [{ json: {} }, { status: 500 }]) {
      server.answer({ INPUT_ACTION: 'INIT_DATA_ACTION' }, { ...reply, times: 1 });
    }
    // Each prepared reply serves one request. The first load and the user's new attempt both fail,
    // and the third request gets the records. That makes three requests from index 0.
    await stage.startAt('WS1');
    await dismissFailure(stage);
    expect(await listFrame.innerText()).toContain('This could not be loaded.');
    // A failure must not look like an empty list.
    expect(await listFrame.innerText()).not.toContain('No records found');
    await listFrame.getByText('Try again').click();
    await dismissFailure(stage);
    // This time nobody clicks: the list has to load by itself when the page hears that it is
    // online again.
    await page.evaluate(() => ['offline', 'online'].map((name) => dispatchEvent(new Event(name))));
    await expectRows(firstPage);
    expect(await listFrame.getByText('Try again').count()).toBe(0);
    expect(requestedStarts()).toEqual([0, 0, 0]);
  });

  it(`a ${viewType} list tells once that a page has failed, and can ask again`, async () => {
    const stage = await openAtFirstPage();
    const { server, listFrame, expectRows, requestedStarts } = stage;
    server.answer({ INPUT_ACTION: 'INIT_DATA_ACTION' }, { text: 'null', times: 1 });
    await list.showNext(listFrame);
    await dismissFailure(stage);
    // The failed page must not take away the rows that were there.
    await expectRows(firstPage);
    await list.showNext(listFrame);
    await expectRows(withPage(45, 90));
    // The test takes the start of the failed request as it was, and expects the same one again: 0,
    // 45, 45 for example. A list that counted the failed page as loaded would skip its records.
    const [, failed] = requestedStarts();
    expect(requestedStarts()).toEqual([0, failed, failed]);
  });

  it.each([
    ['cells', {}],
    ['row template', rowTemplate],
  ])(`hostile text stays text in the %s of a ${viewType} list`, async (_, view) => {
    const records = [{ ...parcels[0], CITY: hostileText }];
    const { startAt, listFrame, isHit } = await open({ view, records });
    await startAt('WS1');
    // This finds the text only if it is drawn literally, so the check for the script comes after
    // the drawing.
    await listFrame.getByText(hostileText).waitFor();
    expect(await isHit()).toBe(false);
  });

  it(`leaving the workspace of a ${viewType} list leaves nothing behind`, async () => {
    const stage = await openAtFirstPage();
    await expectNoLeftovers(stage, async () => {
      // The steps end where they began, on the first page of "WS1".
      await stage.goTo('WS2');
      await stage.frame('W2').waitFor();
      await stage.goTo('WS1');
      await stage.expectRows(firstPage);
    });
  });
}
