/*
 * Checks which addresses reach the frame and which are held back with an entry in the error log,
 * and that one class serves both view types.
 */
import { expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { usePrecompiledTemplates, viewSettings } from '../viewFixture';
import { FrameView } from './frameView';

// `null` stands for a frame without a `src`. Entities are decoded before the address is judged:
// `&amp;` arrives as `&`, and `javascript&colon;` is held back just like `javascript:`. A leading
// blank makes no difference.
it.each([
  ['https://example.org/offers?a=1&b=2', 'https://example.org/offers?a=1&b=2'],
  ['help/offers.html?a=1&amp;b=2', 'help/offers.html?a=1&b=2'],
  ['javascript:alert(1)', null],
  ['javascript&colon;alert(1)', null],
  [' data:text/html,<script>alert(1)</script>', null],
  ['file:///data/data/app/databases/store', null],
])('a frame for %s', async (address, shown) => {
  usePrecompiledTemplates();
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  const viewMd: ViewMetadata = { VIEW_ID: 'V3', FLD_VIEW_TYPE: 'ADS', FLD_DATA_SRC_ID: address };
  new FrameView(viewSettings(viewMd));
  // Gives the view a turn to start and draw before the page is read.
  await Promise.resolve();
  const frame = document.querySelector('.vq-ADS > .vq-iframe__container > iframe#iframe_V3');
  expect(frame?.getAttribute('src')).toBe(shown);
  expect(error).toHaveBeenCalledTimes(shown ? 0 : 1);
  error.mockRestore();
});

it('serves both kinds of view', () => {
  for (const VIEW_TYPE of ['IFRAME', 'ADS']) {
    expect(VLCR.getCmp({ COMP_TYPE: 'APP', VIEW_TYPE })).toBe(FrameView);
  }
});
