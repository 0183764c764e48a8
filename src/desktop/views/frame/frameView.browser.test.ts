/*
 * Opens a frame view on pages served by the test market, and follows the text in the iframe and
 * the mask over it. Answers can be held back, which makes the state between request and page
 * observable.
 */
import { expect, test } from 'vitest';
import { openViews, untilUncovered } from '../records/viewFixture';
import { FrameView } from './frameView';

const framed = () => document.querySelector('iframe') as HTMLIFrameElement;
const shown = () => framed().contentDocument?.body.textContent;

test('a widget shows a page, and loads it anew or another one', async () => {
  const { market, show } = await openViews();
  const page = { path: '/fulfilment/terms.html' };
  await market.answer(page, { text: '<p>Terms</p>' });
  const offer = { path: '/fulfilment/ad.html' };
  const release = await market.hold(offer, { text: '<p>Offer</p>' });
  // The part after # isn't sent to a server, so the answer prepared for the bare path still
  // applies.
  const { view, mvConf } = show(FrameView, { FLD_DATA_SRC_ID: `${page.path}#prices` });
  await expect.poll(shown).toBe('Terms');
  await untilUncovered();
  expect([framed().title, framed().clientHeight]).toEqual(['Sales', mvConf.getHeight()]);
  await market.answer(page, { text: '<p>New terms</p>' });
  // Without an address the current page is loaded again, now with the changed answer.
  view.setSrc();
  await expect.poll(shown).toBe('New terms');
  await untilUncovered();
  view.setSrc(offer.path, false);
  await market.untilRequested(offer);
  // While the offer is held back, the old page stays visible, and the false given to setSrc keeps
  // the mask away.
  expect([shown(), document.querySelector('.vq-mask')]).toEqual(['New terms', null]);
  await release();
  await expect.poll(shown).toBe('Offer');
});

test('an address that would run a script here shows nothing', async () => {
  const { show } = await openViews();
  show(FrameView, { FLD_DATA_SRC_ID: 'javascript:parent.document.title="hit"' });
  // The frame gets about:blank in place of the address, and no mask is left waiting for a page.
  expect([framed().getAttribute('src'), document.querySelector('.vq-mask')]).toEqual([
    'about:blank',
    null,
  ]);
});
