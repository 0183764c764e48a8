/*
 * Runs the map view in a real browser against prepared answers. Each test queues its answer before
 * showing the view and then polls, because the records and the map's library both arrive later.
 * What the user sees is measured on the page: where pins lie, which address is open and which
 * tiles are shown.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VWEC } from '#core/registries/widgetEvents';
import { systemPreferences } from '#metadata/preferences/preferences';
import { answerData, handle, requestsSent, showView } from '../shared/viewFixture';
import './mapView';

/**
 * Coordinates come as text here and as numbers below. The address has both tags and an entity, to
 * show that the entity is decoded while the tags stay visible as text.
 */
const pune = { LATITUDE: '18.5', LONGITUDE: '73.9', ADDRESS: '<b>Pune</b> &amp; Agra' };
const agra = { LATITUDE: 27.2, LONGITUDE: 78 };

const pins = () => [...document.querySelectorAll<HTMLElement>('.map_container .vq-map-pin')];
/**
 * Gives undefined while no popup is open, which the test of a pin without an address relies on.
 */
const address = () => document.querySelector('.leaflet-popup-content')?.textContent;

const show = (settings = {}) =>
  showView({ FLD_VIEW_TYPE: 'MAP', VIEW_DISPLAY_NM: 'LBL_STORES' }, settings);

/** Returns how far the point of a pin lies from the middle of its map. */
function fromMiddle(pin?: HTMLElement): number {
  // Without a pin or a map the result is NaN, which fails each comparison, so a poll goes on
  // waiting.
  const map = pin?.closest('.map_container')?.getBoundingClientRect();
  const box = pin?.getBoundingClientRect();
  if (!map || !box) return Number.NaN;
  // The point of a pin is the middle of its lower edge. A pin 20 wide at x 190, in a map 400 wide
  // at x 0, has its point at 200 and so no sideways distance.
  const [right, down] = [box.x + box.width / 2 - map.x, box.bottom - map.y];
  return Math.hypot(right - map.width / 2, down - map.height / 2);
}

it('shows the last pin in the middle, and a click on one zooms in and tells its address', async () => {
  await answerData({ records: [pune, agra] });
  const extraParams = handle(VWEC.EXTRA_PARAMS_HDLR);
  const { host } = show({ uData: { town: 'Pune' } });
  await expect.poll(() => pins().map(({ title }) => title)).toEqual(['<b>Pune</b> & Agra', '']);
  expect(host.querySelector('.map-head.map-W1 > .map-title > h3')?.textContent).toBe('LBL_STORES');
  expect(fromMiddle(pins()[1])).toBeLessThan(2);
  // Moving the map shifts both pins alike, so a change in this distance comes from zooming alone.
  const apart = () => {
    const [one, other] = pins().map((pin) => pin.getBoundingClientRect().x);
    return Math.abs(Number(one) - Number(other));
  };
  const before = apart();
  // The second click finds the pin zoomed and centred already, and has to leave address, place and
  // scale as they are.
  for (const _ of [1, 2]) {
    await userEvent.click(pins()[0] as HTMLElement);
    await expect.poll(address).toBe('Address: <b>Pune</b> & Agra');
    await expect.poll(() => fromMiddle(pins()[0])).toBeLessThan(2);
  }
  // Each of the five steps from 3 to 8 doubles the distance.
  expect(Math.round(Math.log2(apart() / before))).toBe(5);
  const [request] = await requestsSent();
  expect(request).toMatchObject({ WIDGET_ID: 'W1', VIEW_ID: 'V1', limit: '45' });
  // The user data given to the view must not leak into the request for the map.
  expect(request).not.toHaveProperty('town');
  expect(extraParams).not.toHaveBeenCalled();
});

it('the user moves the map and a pin, and one without an address opens nothing', async () => {
  await answerData({ records: [agra] });
  const { host, view } = show({ WGT_TITLE: 'Stores' });
  await expect.poll(pins).toHaveLength(1);
  expect(host.querySelector('h3')?.textContent).toBe('Stores');
  const [pin] = pins() as [HTMLElement];
  await userEvent.click(pin);
  // The click neither opens a popup nor moves the map.
  expect([address(), fromMiddle(pin) < 2]).toEqual([undefined, true]);
  await userEvent.click(page.getByRole('button', { name: 'Right' }));
  await expect.poll(() => fromMiddle(pin)).toBeGreaterThan(50);
  // A step back begins where the map is, so this one has to be complete.
  await expect.poll(() => host.querySelector('.leaflet-pan-anim')).toBeNull();
  await userEvent.click(page.getByRole('button', { name: 'Left' }));
  await expect.poll(() => fromMiddle(pin)).toBeLessThan(2);
  // The heading stands outside the map's holder, so a pin dropped there ends far from the middle.
  await userEvent.dragAndDrop(pin, host.querySelector('h3') as HTMLElement);
  expect(fromMiddle(pin)).toBeGreaterThan(50);
  view?.destroy();
  expect(document.querySelector('.leaflet-pane')).toBeNull();
});

it('the user can look at another kind of map', async () => {
  // Data addresses need no network, and their different texts tell which kind of tile is shown.
  const tiles = { roadmap: 'data:,road', terrain: 'data:,terrain', satellite: 'data:,satellite' };
  const setting = vi.spyOn(systemPreferences, 'getMapTilesUri').mockReturnValue(tiles);
  // Restores the setting even when an expectation fails.
  onTestFinished(() => void setting.mockRestore());
  await answerData({ records: [pune] });
  const { host } = show();
  const tile = () => host.querySelector<HTMLImageElement>('.leaflet-tile')?.src;
  await expect.poll(tile).toBe(tiles.roadmap);
  await userEvent.click(page.getByRole('button', { name: 'Terrain' }));
  expect([tile(), pins().length]).toEqual([tiles.terrain, 1]);
});

it('without records the map stands empty', async () => {
  await answerData({ records: [] });
  show();
  // Waits until the map is open, since a missing pin would prove nothing before that.
  await expect.poll(() => document.querySelector('.map_container .leaflet-pane')).not.toBeNull();
  expect(pins()).toEqual([]);
});

it('a map that cannot be had leaves its title, and says so', async () => {
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  // The view reads this setting after loading the library but within the same try, so the error
  // takes the path of a failed import.
  const tiles = vi.spyOn(systemPreferences, 'getMapTilesUri').mockImplementation(() => {
    throw new Error('no library');
  });
  onTestFinished(() => [error, tiles].forEach((spy) => void spy.mockRestore()));
  await answerData({ records: [pune] });
  const { host } = show({ WGT_TITLE: 'Stores' });
  await expect.poll(() => host.textContent).toBe('StoresNO_MAPS_AVAILABLE');
});
