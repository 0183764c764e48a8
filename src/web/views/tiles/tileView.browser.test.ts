/*
 * Runs the tile view in a browser against prepared answers, and checks both what the page shows
 * and which requests went out. Each test queues its answers before it shows the view, because the
 * view asks for its first page while it is being built. Drawing follows an answer with a delay, so
 * the tests poll for tiles and not for a fixed time. The answers pair up with the requests in
 * order, so one more request in the view would shift all later answers.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import { VRB } from '#core/texts/resourceBundle';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { find, textsOf, textsShown } from '../../widgets/widgetFixture';
import { answerData, handle, requestsSent, showView } from '../shared/viewFixture';
import type { TileView } from './tileView';
import './tileView';

/**
 * The page size is text here, and the view has to parse it to 12 before it can cut pages.
 */
const metadata: ViewMetadata = {
  FLD_VIEW_TYPE: 'TILE',
  FLD_RECORDS_PER_PAGE: '12',
  FLD_BBAR_BUTTONS: {
    NEGATIVE_BUTTONS: [
      { FLD_BBAR_BTN_ID: 'COMPARE', FLD_BTN_DISPLAY_NM: 'Compare', FLD_CHANNEL_ID: 'A' },
    ],
  },
  TEMPLATE_CONFIG:
    '<div><b data-action="true" COLUMN_ID="NO" RECORD_CURR="{{RECORD_CURR}}">{{NO}}</b></div>',
};

const show = () => showView(metadata).view as unknown as TileView;

/**
 * Both ends are included, so `numbers(13, 24)` gives twelve texts, ready to compare with what the
 * page shows.
 */
const numbers = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => String(first + index));

/**
 * With 12 tiles on a page, the default total of 25 makes three pages, and the last one holds a
 * single record.
 */
const answer = (first: number, last: number, total = 25) => ({
  records: numbers(first, last).map((NO) => ({ NO })),
  total,
});

const turnTo = (number: string) =>
  userEvent.click(page.getByRole('link', { name: `Page ${number}`, exact: true }));
const pages = () => textsOf('.pagination-centered li');

it('its pages show every record, also after one that did not come', async () => {
  // Page 3 is asked for twice, since its first answer fails. The last answer belongs to the reload
  // with new parameters.
  await answerData(
    answer(1, 12),
    answer(13, 24),
    { records: [], status: 500 },
    answer(25, 25),
    answer(1, 5, 5),
  );
  const click = handle(VWEC.CELL_CLICK);
  const view = show();
  await expect.poll(() => textsOf('b')).toEqual(numbers(1, 12));
  expect(pages()).toEqual(['<', '1', '2', '3', '>']);
  expect(textsOf('.alternative-bg')).toEqual(['2', '4', '6', '8', '10', '12']);
  expect(textsOf('.last-row')).toEqual(['12']);
  await turnTo('2');
  await expect.poll(() => textsOf('b')).toEqual(numbers(13, 24));
  await turnTo('3');
  await userEvent.click(page.getByRole('dialog').getByRole('button').last());
  // After the failure, both the marked page and the tiles are still those of page 2.
  expect(textsOf('[aria-current]')).toEqual(['2']);
  expect(textsOf('b')).toEqual(numbers(13, 24));
  await turnTo('3');
  await expect.poll(() => textsOf('b')).toEqual(['25']);
  await userEvent.click(find('b'));
  expect(click.mock.lastCall).toMatchObject([{ record: { NO: '25' }, columnId: 'NO' }]);
  view.updateParams({ town: 'Pune' });
  view.reloadData();
  await expect.poll(() => textsOf('b')).toEqual(numbers(1, 5));
  // Five records fit on one page, so the page links go away.
  expect(pages()).toEqual([]);
  const sent = await requestsSent();
  // The second 24 is the repeated request for page 3, and the final 0 shows that new parameters
  // lead back to the first page.
  expect(sent.map(({ start, limit }) => [start, limit])).toEqual(
    ['0', '12', '24', '24', '0'].map((start) => [start, '12']),
  );
});

it('a page beyond the end gives way to the last one', async () => {
  // The first answer promises 25 records, so there is a link to page 3. The second one lowers the
  // total to 14, which leaves two pages, and the view must then ask for page 2 by itself.
  await answerData(answer(1, 12), { records: [], total: 14 }, answer(13, 14, 14));
  show();
  await expect.poll(() => textsOf('b')).toHaveLength(12);
  await turnTo('3');
  await expect.poll(() => textsOf('b')).toEqual(['13', '14']);
  expect(pages()).toEqual(['<', '1', '2', '>']);
  expect(textsOf('[aria-current]')).toEqual(['2']);
});

it('its buttons show in any case, and without records there is a message', async () => {
  await answerData({ records: [] });
  VRB.addBundle('TILE_TEXTS', { NO_DATA_MSG_W1: 'No offers', Compare: 'Compare them' });
  const press = handle(VWEC.BBAR_BUTTON_CLICK);
  const drawn = handle(VWEC.AFTER_TEMPLATE_LOAD);
  showView({ ...metadata, FLD_BUNDLE_KEY: 'TILE_TEXTS' });
  await expect.poll(() => textsShown('.web-view__message')).toEqual(['No offers']);
  await userEvent.dblClick(page.getByRole('button', { name: 'Compare them' }));
  const pressed = [{ selectedData: [], exactSelectedData: [], BUTTON_ID: 'COMPARE' }];
  // A double click counts as one press, while Space and Enter below add one each.
  expect(press.mock.calls).toEqual([pressed]);
  await userEvent.keyboard(' {Enter}');
  expect(press.mock.calls).toEqual([pressed, pressed, pressed]);
  await expect.poll(() => drawn.mock.lastCall?.[0].elem).toBe(find('.W1_V1_CATALOG'));
});
