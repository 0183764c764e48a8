/*
 * Draws a carousel of five records from a template, pages to the last slide, clicks in it and then
 * reloads with an empty answer. The two answers are used in turn, the second one by the reload.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import { find, textsOf, textsShown } from '../../widgets/widgetFixture';
import { answerData, handle, requestsSent, showView } from '../shared/viewFixture';
import type { CarouselView } from './carouselView';
import './carouselView';

it('shows up to four slides side by side, and its arrows lead to the others', async () => {
  const records = ['A', 'B', 'C', 'D', 'E'].map((NAME) => ({ NAME }));
  await answerData({ records }, { records: [] });
  handle(VWEC.EXTRA_PARAMS_HDLR, () => ({ town: 'Agra' }));
  const click = handle(VWEC.CELL_CLICK);
  const drawn = handle(VWEC.AFTER_TEMPLATE_LOAD);
  const { host, view } = showView(
    {
      FLD_VIEW_TYPE: 'CAROUSEL',
      TEMPLATE_CONFIG:
        '<p><b data-action="true" COLUMN_ID="NAME" RECORD_CURR="{{RECORD_CURR}}">{{NAME}}</b></p>',
    },
    { WGT_TITLE: 'New &amp;amp; old', uData: { town: 'Pune' } },
  );
  // Five slides of 200 pixels would fit into 1000, so the four expected below come from the limit
  // and not from a lack of room.
  host.style.width = '1000px';
  const slides = () => find('#W1_V1_CAROUSEL');
  await expect.poll(() => textsOf('#W1_V1_CAROUSEL b')).toEqual(['A', 'B', 'C', 'D', 'E']);
  // The title is decoded once only: &amp;amp; becomes &amp; and not a bare ampersand.
  expect(textsOf('h3')).toEqual(['New &amp; old']);
  // In this view the handler's town wins over the one from uData.
  expect((await requestsSent())[0]).toMatchObject({ town: 'Agra', limit: '45' });
  expect(Math.round(slides().clientWidth / 200)).toBe(4);
  await userEvent.click(page.getByRole('button', { name: 'Next' }));
  // One step uncovers the fifth and last slide, so there is nowhere left to go.
  await expect.element(page.getByRole('button', { name: 'Next' })).toBeDisabled();
  await userEvent.click(page.getByText('E', { exact: true }));
  expect(click.mock.lastCall).toMatchObject([{ record: { NAME: 'E' }, columnId: 'NAME' }]);
  // Five slides give one event, since it tells of the whole drawing.
  await expect.poll(() => drawn.mock.calls).toHaveLength(1);
  (view as unknown as CarouselView).reloadData();
  await expect.poll(() => textsShown('.web-view__message')).toHaveLength(1);
  await expect.poll(() => drawn.mock.calls).toHaveLength(2);
  // The message stands without a slide row, so no arrows are left.
  expect(textsShown('button')).toEqual([]);
});
