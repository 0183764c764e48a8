/*
 * Checks the map view in a browser, from the server's answer to the pins on the page. Each test
 * sets its answer before it shows the view, because showing it sends the request, and then polls,
 * since the answer and the map library arrive later. Every test begins with an active network,
 * without which no map is drawn.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import { VRB } from '#core/texts/resourceBundle';
import { systemPreferences } from '#metadata/preferences/preferences';
import { usePlainDialogs } from '#test/forms/plainDialogs';
import { answerData, handle, requestsSent, showView } from '../viewFixture';
import { MapView } from './mapView';

const viewMd = { FLD_VIEW_TYPE: 'MAP', PRODUCT_CODE: 'P' } as const;
/**
 * Texts as coordinates here and numbers in the next record cover both forms. The markup in the
 * address must show up as plain text in the pin's title.
 */
const pune = { LATITUDE: '18.5', LONGITUDE: '73.9', ADDRESS: '<b>Pune</b>' };
const agra = { LATITUDE: 27.2, LONGITUDE: 78, ADDRESS: 'Agra' };
/**
 * Has no latitude, so it must get no pin, though it stands between two records that do.
 */
const nowhere = { LATITUDE: '', LONGITUDE: '5', ADDRESS: 'Nowhere' };

const pins = () => [...document.querySelectorAll<HTMLElement>('.map_holderCls .vq-map-pin')];
const titles = () => pins().map(({ title }) => title);

/** A pin is in sight when it lies completely inside the map. */
function isInSight(pin: HTMLElement): boolean {
  const [inner, outer] = [pin, document.querySelector('.map_holderCls') as Element].map((one) =>
    one.getBoundingClientRect(),
  ) as [DOMRect, DOMRect];
  return (
    inner.left >= outer.left &&
    inner.right <= outer.right &&
    inner.top >= outer.top &&
    inner.bottom <= outer.bottom
  );
}

/**
 * Puts the old object back when the test ends. If a test calls this again after beforeEach, the
 * handlers run in reverse order, so the first object is restored last.
 */
function setNetwork(state: string): void {
  const { network } = vq.env;
  vq.env.network = { getState: () => state } as typeof network;
  onTestFinished(() => {
    vq.env.network = network;
  });
}

beforeEach(() => setNetwork('ACTIVE'));

it('marks the places of the records, and shows all of them', async () => {
  await answerData({ records: [pune, nowhere, agra] });
  const { view } = showView(MapView, viewMd);
  await expect.poll(titles).toEqual(['<b>Pune</b>', 'Agra']);
  expect(pins().map(isInSight)).toEqual([true, true]);
  expect(Object.keys(view.markers)).toEqual(['18.5|73.9', '27.2|78']);
  expect(await requestsSent()).toEqual([
    expect.objectContaining({ VIEW_ID: 'V1_MINE', WIDGET_ID: 'W1', INPUT_PRODUCT: 'P' }),
  ]);
});

it('shows satellite pictures with names', async () => {
  // The two addresses differ, so the tile on the page tells which kind of map was drawn.
  const tiles = { roadmap: 'data:,road', hybrid: 'data:,hybrid' };
  const setting = vi.spyOn(systemPreferences, 'getMapTilesUri').mockReturnValue(tiles);
  onTestFinished(() => void setting.mockRestore());
  await answerData({ records: [pune] });
  showView(MapView, viewMd);
  const tile = () => document.querySelector<HTMLImageElement>('.leaflet-tile')?.src;
  await expect.poll(tile).toBe(tiles.hybrid);
});

it('marks places of business code, which hears of the taps', async () => {
  await answerData({ records: [] });
  const loaded = handle(VWEC.AFTER_DATA_LOAD);
  const { view } = showView(MapView, viewMd);
  // An answer without records raises the event with the map as its only argument. Waiting for it
  // also ensures that the library has loaded, so the calls of setMarkers below draw at once and
  // need no polling.
  await expect.poll(() => loaded.mock.calls).toEqual([[expect.anything()]]);
  const callback = vi.fn();
  // Must be gone after the next call, which draws a new map.
  view.setMarkers([{ lat: 0, lng: 0, title: 'Far away' }]);
  view.setMarkers([{ lat: 18.5, lng: '73.9', label: '<i>7</i>', callback }, [27.2, 78, 'Agra']]);
  expect(titles()).toEqual(['', 'Agra']);
  expect(pins()[0]?.textContent).toBe('<i>7</i>');
  await userEvent.click(pins()[0] as Element);
  const marker = view.markers['18.5|73.9'];
  const map = expect.anything();
  // The longitude was given as a text and comes back as a number, since the marker reports its own
  // position.
  expect(callback.mock.calls).toEqual([[{ latitude: 18.5, longitude: 73.9, map, marker }]]);
  view.destroy();
  expect(document.querySelector('.leaflet-pane')).toBeNull();
});

it('without a network it says so in place of the map', async () => {
  setNetwork('INACTIVE');
  VRB.addBundle('framework', { NO_INTERNET_MSG: 'No internet' });
  await answerData({ records: [pune] });
  showView(MapView, viewMd);
  await expect.poll(() => document.querySelector('#map')?.textContent).toBe('No internet');
});

it('tells of a failed request once', async () => {
  usePlainDialogs();
  await answerData({ records: [], status: 500 });
  showView(MapView, viewMd);
  const dialogs = () => [...document.querySelectorAll('dialog')];
  await expect.poll(dialogs).toHaveLength(1);
  await expect.poll(() => document.body.textContent).toContain('This could not be loaded.');
  // Counted again, because a second dialog could have opened while the text was awaited.
  expect(dialogs()).toHaveLength(1);
});
