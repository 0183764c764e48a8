/*
 * Fetches the banner pages over HTTP and compares their whole text.
 */
import { expect, onTestFinished, test } from 'vitest';
import { startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

test('each ad has a banner, and any other name gets the default one', async () => {
  const server = await startSampleServer();
  onTestFinished(server.close);
  const { get, send } = openClient(server, 'desk1');
  const bannerOf = async (name: string) =>
    (await get(`/WuxAdsSrc.jsp?ADS_IMAGE=${encodeURIComponent(name)},1`)).text();

  const ownBanner = await bannerOf('dummy.jsp');
  expect(ownBanner).toContain('<h1>Sample marketplace</h1>');
  const { ADS_DETAILS } = await send('INIT_ACTION / ADS_ENGINE');
  const names = ADS_DETAILS[0].ADS_MAP_DATA.map((ad: Record<string, string>) => ad.ADS_IMAGE_NAME);
  const banners = await Promise.all(names.map(bannerOf));
  // Three ads and the default banner make four different pages. An ad whose name had no banner
  // would get the default one and lower the count.
  expect(new Set([ownBanner, ...banners]).size).toBe(4);
  // None of these is a key of the map, not even `__proto__`, which a plain object would inherit.
  for (const name of ['<b>x</b>', '../../package.json', '__proto__', '']) {
    expect(await bannerOf(name)).toBe(ownBanner);
  }
});
