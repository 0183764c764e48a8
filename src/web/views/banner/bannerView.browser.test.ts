/*
 * Draws a banner from four records in a real browser and follows it from the first picture to a
 * click on another entry. The records differ in what they lack, which decides both the entries and
 * the starting picture.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { find, textsOf } from '../../widgets/widgetFixture';
import { answerData, handle, requestsSent, showView } from '../shared/viewFixture';
import './bannerView';

const column = (FLD_COLUMN_ID: string, FLD_DATA_TYPE: string) =>
  ({ FLD_COLUMN_ID, FLD_DATA_TYPE, FLD_CHANNEL_ID: 'A' }) as never;

const metadata: ViewMetadata = {
  FLD_VIEW_TYPE: 'BANNERCMP',
  FLD_COLUMN_LIST: [column('PICTURE', 'image'), column('TITLE', 'string')],
};

const picture = (colour: string) =>
  `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg"><path fill="${colour}"/></svg>`;

/**
 * The address of the large picture, then the text of each selected entry, so a second selected
 * entry would make the list longer.
 */
const shown = () => [find('#W1_V1_IMG').getAttribute('src'), ...textsOf('.galitems-selected')];

it('begins with the first picture, and an entry shows that of its record', async () => {
  // The first record has no picture and the third no text. So the banner starts with the second
  // record and has three entries.
  await answerData({
    records: [
      { PICTURE: '', TITLE: 'Plain &amp; cheap' },
      { PICTURE: picture('red'), TITLE: '<i>Red</i>' },
      { PICTURE: picture('blue'), TITLE: '' },
      { PICTURE: picture('green'), TITLE: 'Green' },
    ],
  });
  handle(VWEC.EXTRA_PARAMS_HDLR, () => ({ town: 'Agra' }));
  showView(metadata, { WGT_TITLE: 'Goods &amp; more', uData: { town: 'Pune' } });
  await expect.poll(() => textsOf('.galitems')).toEqual(['Plain & cheap', '<i>Red</i>', 'Green']);
  expect(shown()).toEqual([picture('red'), '<i>Red</i>']);
  expect(textsOf('.W1-title')).toEqual(['Goods & more']);
  await userEvent.click(page.getByText('Green'));
  expect(shown()).toEqual([picture('green'), 'Green']);
  // Both sources name a town, and the one from uData wins over the handler's.
  expect((await requestsSent())[0]).toMatchObject({ town: 'Pune', limit: '45' });
});
