/*
 * Runs the scroller in a real browser against prepared answers. The first test follows two records
 * through the arrow, a click and an input, and checks what business code hears. The second gives
 * an empty answer under three title settings. Importing the view registers it under the type that
 * the metadata names.
 */
import { expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import { VRB } from '#core/texts/resourceBundle';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WebViewConfig } from '../../widgets/viewConfig';
import { find, textsShown } from '../../widgets/widgetFixture';
import { answerData, handle, requestsSent, showView } from '../shared/viewFixture';
import './scrollerView';

const view: ViewMetadata = {
  FLD_VIEW_TYPE: 'VERTICAL_SCROLLER_LIST',
  VIEW_DISPLAY_NM: 'News',
  FLD_RECORDS_PER_PAGE: '0',
  TEMPLATE_CONFIG: `<div><a href="#" data-action="true" record_curr="{{RECORD_CURR}}" column_id="TITLE">{{TITLE}}</a>
    <input data-input="true" record_curr="{{RECORD_CURR}}" column_id="NOTE" value="{{NOTE}}"></div>`,
};

const slide = '.swiper-slide a';
const next = () => userEvent.click(find('#conferences_arrow_up'));

it('the arrow shows the next record, and the first after the last', async () => {
  await answerData({ records: [{ TITLE: '<i>A</i>' }, { TITLE: 'B' }] });
  const clicks = handle(VWEC.CELL_CLICK);
  // Returns the note at the moment of the event, which proves that the record was written before
  // business code heard of it.
  const changes = handle(VWEC.CELL_DATA_CHANGE, ({ record }) => record.NOTE);
  handle(VWEC.EXTRA_PARAMS_HDLR, () => ({ town: 'Agra' }));
  showView(view, { uData: { town: 'Pune' } });
  await expect.poll(() => textsShown(slide)).toEqual(['<i>A</i>']);
  // A page size of '0' falls back to 3, and the handler's town wins over the one in uData.
  expect((await requestsSent())[0]).toMatchObject({ limit: '3', start: '0', town: 'Agra' });
  await next();
  expect(textsShown(slide)).toEqual(['B']);
  await userEvent.click(find('.swiper-slide.active a'));
  await userEvent.fill(find('.swiper-slide.active input'), 'Read');
  // Leaving the field makes the browser fire the change event that the view listens for.
  await userEvent.keyboard('{Tab}');
  const record = expect.objectContaining({ TITLE: 'B' });
  expect(clicks.mock.calls).toEqual([[{ record, columnId: 'TITLE' }]]);
  expect(changes.mock.calls).toEqual([[{ record, columnId: 'NOTE' }]]);
  expect(changes).toHaveReturnedWith('Read');
  await next();
  expect(textsShown(slide)).toEqual(['<i>A</i>']);
});

// A title is looked up in the bundle and its entity decoded; inside a container no heading is
// drawn.
it.each<[string, Partial<WebViewConfig>]>([
  ['News', {}],
  ['Fresh & new', { WGT_TITLE: 'NEWS' }],
  ['', { loadingInContainer: true }],
])('has the title "%s", and in any case the slider', async (title, settings) => {
  await answerData({ records: [] });
  VRB.addBundle('NEWS_TEXTS', { NEWS: 'Fresh &amp; new' });
  const { host } = showView({ ...view, FLD_BUNDLE_KEY: 'NEWS_TEXTS' }, settings);
  expect(textsShown('h1').join()).toBe(title);
  // The heading is there at once, but the message waits for the answer.
  await expect.poll(() => textsShown('.web-view__message')).toHaveLength(1);
  expect(host.querySelector('#conferences_arrow_up')?.checkVisibility()).toBe(false);
});
