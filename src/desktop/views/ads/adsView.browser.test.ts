/*
 * Opens the ads view in a browser against a simulated server and reads from the frame's address
 * which ad the user sees. The helper showAds sets up the answer, a workspace and two widgets
 * before it shows the view. The product codes P, Q and R stand for the workspace, its layout and
 * the second widget's view, so the picture on show reveals which target was followed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import { QMM } from '../../widgets/multiView/multiViewModel';
import { openViews } from '../records/viewFixture';
import type { AdsData } from './adsData';
import { AdsView } from './adsView';

const adsRequest = { PAGE_CODE_TYPE: 'ADS_ENGINE', INPUT_ACTION: 'INIT_ACTION' };

const ad = (ADS_IMAGE_NAME: string, PRODUCT_CODE = 'P', ADS_RULE = '') => ({
  ADS_IMAGE_NAME,
  PRODUCT_CODE,
  ADS_RULE,
});

const framed = () => document.querySelector('iframe') as HTMLIFrameElement;
/** Returns the ad on show. The next one replaces it as soon as it has loaded. */
const shownAd = () => framed().src.split('ADS_IMAGE=')[1];

const workspace = {
  WORKSPACE_ID: 'WS1',
  OD_PRODUCT: 'P',
  CHILD_LAYOUTS: [{ LAYOUT_ID: 'L1', OD_PRODUCT: 'Q' }],
};

beforeEach(() => {
  // Just the interval functions are faked, so a test moves the turns of the ads by hand while
  // pages still load in real time.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
});

afterEach(() => {
  vi.useRealTimers();
  // The workspace holder is shared by the tests, so what showAds has put there is taken out again.
  workspaceMetadata.deleteCustomWorkspaceById(workspace.WORKSPACE_ID);
  workspaceMetadata.setCurrentWorkspaceId('');
});

async function showAds(data: AdsData, FLD_DATA_SRC_ID = '') {
  const { market, show } = await openViews();
  // The answer has to be in place before the view is shown, because the view sends its request as
  // soon as its frame has rendered.
  await market.answer(adsRequest, { json: { ADS_DETAILS: [data] } });
  workspaceMetadata.setWorkspace(workspace as WorkspaceDefinition);
  workspaceMetadata.setCurrentWorkspaceId(workspace.WORKSPACE_ID);
  QMM.setDefaultView('W1', 'V1');
  QMM.setDefaultView('W2', 'V2');
  QMM.addViewMeta('V2', { VIEW_MD: { PRODUCT_CODE: 'R' } });
  return { market, ...show(AdsView, { FLD_DATA_SRC_ID }, { itemId: 'W1' }) };
}

/**
 * The first target would lead to the workspace's product P. With priority "2" it is passed over,
 * and the second one decides.
 */
const targets = (type: 'LAY' | 'WGT', id: string) => [
  { ADS_VIEW_ID: 'V1', PRIORITY: '2', ADS_TARGET_TYPE: 'WSP' as const },
  { ADS_VIEW_ID: 'V1', PRIORITY: '1', ADS_TARGET_TYPE: type, ADS_TARGET_ID: id },
];

const ofEachProduct = [ad('p.png'), ad('q.png', 'Q'), ad('r.png', 'R')];

const saleAd = [{ WORKSPACE_ID: 'WS1', ADS_IMAGE_NAME: 'sale&co.png' }];

test.each<[string, AdsData, string]>([
  [
    'the ad whose product and rule fit',
    { ADS_MAP_DATA: [ad('c.png', 'Q'), ad('b.png', 'P', '(LANGUAGE = xx)'), ad('a.png')] },
    'a.png,1',
  ],
  [
    'the ad for a layout',
    { ADS_TARGET_MAP_DATA: targets('LAY', 'L1'), ADS_MAP_DATA: ofEachProduct },
    'q.png,1',
  ],
  [
    'the ad for another widget',
    { ADS_TARGET_MAP_DATA: targets('WGT', 'W2'), ADS_MAP_DATA: ofEachProduct },
    'r.png,1',
  ],
  [
    "the workspace's own when no ad fits",
    { ADS_MAP_DATA: [ad('c.png', 'Q')], WS_DEF_ADS_MAP_DATA: saleAd },
    'sale%26co.png,1',
  ],
  [
    "the ad page's own when there is none at all",
    { ADS_TARGET_MAP_DATA: '', ADS_MAP_DATA: '', WS_DEF_ADS_MAP_DATA: '' },
    'dummy.jsp,1',
  ],
])('the user sees %s', async (_, data, image) => {
  // The query doesn't keep the view from recognising its default page, since it compares the part
  // before the "?".
  await showAds(data, 'quorvel/jsps/ads-default.html?from=desk');
  await expect.poll(shownAd).toBe(image);
  // A single ad has nothing to take turns with, so no interval may be left running.
  expect(vi.getTimerCount()).toBe(0);
});

test('several ads take turns until the view goes', async () => {
  const { mvConf } = await showAds({ ADS_MAP_DATA: [ad('a.png'), ad('b.png')] });
  await expect.poll(shownAd).toBe('a.png,1');
  expect(framed().clientHeight).toBe(mvConf.getHeight());
  for (const image of ['b.png,1', 'a.png,1']) {
    vi.advanceTimersByTime(5000);
    await expect.poll(shownAd).toBe(image);
  }
  expect(document.querySelectorAll('iframe')).toHaveLength(1);
  mvConf.destroy();
  expect(vi.getTimerCount()).toBe(0);
});

test.each([
  ['nothing for an address that would run a script', 'javascript:alert(1)', 'about:blank'],
  ['any other page in place of the ads', '/fulfilment/offer.html', '/fulfilment/offer.html'],
])('the user sees %s', async (_, address, shown) => {
  const { market } = await showAds({}, address);
  expect(framed().getAttribute('src')).toBe(shown);
  // Without this wait, the empty list below could merely mean that a request hadn't arrived yet.
  await market.untilAnswered();
  expect(await market.requests(adsRequest)).toEqual([]);
});

test('a script sets the width of the page, and the text until it has come', async () => {
  const { show } = await openViews();
  class OwnAds extends AdsView {}
  // The view reads both members through "this" while it builds its frame, so values on a subclass
  // prototype are enough.
  Object.assign(OwnAds.prototype, { defaultWidth: 250, loadMask: 'Fetching <offers>' });
  show(OwnAds, { FLD_DATA_SRC_ID: '/fulfilment/offer.html' });
  const mask = document.querySelector('.vq-frame-panel .vq-mask');
  expect([framed().offsetWidth, mask?.textContent]).toEqual([250, 'Fetching <offers>']);
});
