/*
 * Shows maps in a real browser from records that a fixture serves, and looks for the pins, pop-ups
 * and mask in the page itself, as a user would find them.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { answerOf, dataRequest, openViews, untilUncovered } from '../records/viewFixture';
import { MapView } from './mapView';

/**
 * The address holds tags and an entity. The entity is decoded, but the tags must come out as plain
 * characters, both in the pin's title and in its pop-up.
 */
const pune = { LATITUDE: '18.5', LONGITUDE: '73.9', ADDRESS: '<b>Pune</b> &amp; area' };
const origin = { LATITUDE: 0, LONGITUDE: 0, ADDRESS: '' };
/**
 * An empty latitude gives no pin, while the zeros of `origin` count as a real place, so these
 * three records make two pins.
 */
const nowhere = { LATITUDE: '', LONGITUDE: '5', ADDRESS: 'Nowhere' };

const pins = () => [...document.querySelectorAll<HTMLElement>('.vq-map-pin')];
const notes = () =>
  [...document.querySelectorAll('.leaflet-popup-content')].map(({ textContent }) => textContent);

test('a widget marks its places, and each click on one opens its address as text', async () => {
  vi.spyOn(preferences, 'getGoogleMapZoom').mockReturnValue('5');
  onTestFinished(() => void vi.restoreAllMocks());
  const { market, show } = await openViews(origin, nowhere, pune);
  const { view, mvConf } = show(MapView, {});
  await expect.poll(() => pins().map(({ title }) => title)).toEqual(['', '<b>Pune</b> & area']);
  await untilUncovered();
  expect(view.mapObj?.getZoom()).toBe(5);
  // Each place moves the map, so the last record decides the centre.
  expect(view.mapObj?.getCenter()).toMatchObject({ lat: 18.5, lng: 73.9 });
  for (const count of [1, 2]) {
    // Earlier pop-ups stay open, so the second click leaves two with the same text.
    await userEvent.click(pins()[1] as Element, { force: true });
    expect(notes()).toEqual(Array(count).fill(expect.stringContaining('<b>Pune</b> & area')));
  }
  await market.answer(dataRequest, answerOf(pune));
  view.reloadData();
  await expect.poll(pins).toHaveLength(1);
  // The pop-ups go together with the markers that opened them.
  await expect.poll(notes).toEqual([]);
  mvConf.destroy();
  expect(document.querySelector('.leaflet-pane')).toBeNull();
});

test('the map is covered until its pictures are there, or have failed', async () => {
  const { market, show } = await openViews(pune);
  const tile = { path: '/fulfilment/tile.png' };
  vi.spyOn(systemPreferences, 'getMapTilesUri').mockReturnValue(`${tile.path}?{z}/{x}/{y}`);
  onTestFinished(() => void vi.restoreAllMocks());
  const release = await market.hold(tile, { status: 404 });
  show(MapView, {});
  await expect.poll(pins).toHaveLength(1);
  expect(document.querySelector('.vq-mask')).not.toBeNull();
  await release();
  await untilUncovered();
});
