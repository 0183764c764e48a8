/*
 * Checks in a real browser which tiles a map loads, how the user changes their kind, how pins come
 * into sight and which gestures move the map. The tests draw through one helper that also cleans
 * up, and read the kind on show from the addresses of the tiles in the page.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { replace } from '#test/replace';
import { swipe, touch } from '../document/gestures/touchFixture';
import { addPin, drawMap, fitPins, type MapSettings } from './map';

/** Each tile names the kind of its map, and where it lies. */
const address = (kind: string) => `data:image/svg+xml,<svg xmlns="${kind}"/>#${kind}/{z}/{x}/{y}`;

function open(settings: Omit<MapSettings, 'zoom'>, isHidden = false) {
  const holder = document.createElement('div');
  holder.style.height = '300px';
  holder.hidden = isHidden;
  document.body.append(holder);
  const { map, close } = drawMap(holder, { zoom: 3, ...settings });
  // The map closes before its box goes, which also stops the observer of the box. A map left
  // behind would add its tiles to those that the next test finds in the document.
  onTestFinished(() => {
    close();
    holder.remove();
  });
  return { holder, map };
}

/**
 * The kind stands between "#" and the first "/" after it, so "#roadmap/3/0/0" gives "roadmap". The
 * set reduces the many tiles of a map to their kinds.
 */
const shownKinds = () => [
  ...new Set(
    [...document.querySelectorAll<HTMLImageElement>('.leaflet-tile')].map(
      ({ src }) => src.split('#')[1]?.split('/')[0],
    ),
  ),
];
const [roadmap, satellite, hybrid] = ['roadmap', 'satellite', 'hybrid'].map(address);

it.each<[string, Omit<MapSettings, 'zoom'>, string[]]>([
  ['the road map, unless a view has another kind', { tiles: { hybrid, roadmap } }, ['roadmap']],
  ["the view's own kind", { tiles: { roadmap, hybrid }, kind: 'hybrid' }, ['hybrid']],
  ['the road map for a kind without tiles', { tiles: { roadmap }, kind: 'hybrid' }, ['roadmap']],
  [
    'the road map of a server that names only that',
    { tiles: roadmap, offersKinds: true },
    ['roadmap'],
  ],
  ['nothing without tiles', { tiles: {}, offersKinds: true }, []],
])('a map shows %s', async (_, settings, kinds) => {
  const onTiles = vi.fn();
  open({ ...settings, onTiles });
  expect(shownKinds()).toEqual(kinds);
  // Without tiles the callback has already run, otherwise it follows the loading, so polling suits
  // both cases.
  await expect.poll(() => onTiles.mock.calls.length).toBeGreaterThan(0);
  // Buttons need offersKinds and at least two kinds to choose from, which none of these cases has.
  expect(document.querySelector('.vq-map-kinds')).toBeNull();
});

it('the user chooses among the kinds that the server has', async () => {
  open({ tiles: { roadmap, satellite, hybrid }, offersKinds: true });
  const buttons = page.getByRole('button', { pressed: true });
  const names = () =>
    [...document.querySelectorAll('.vq-map-kinds button')].map(({ textContent }) => textContent);
  // The hybrid kind has tiles but is not among the offered kinds, so it gets no button.
  expect(names()).toEqual(['Road map', 'Satellite']);
  await expect.element(buttons).toHaveTextContent('Road map');
  await userEvent.click(page.getByRole('button', { name: 'Satellite' }));
  await expect.element(buttons).toHaveTextContent('Satellite');
  expect(shownKinds()).toEqual(['satellite']);
});

it('a map that is drawn while it is hidden shows all its pins later', async () => {
  const { holder, map } = open({}, true);
  const places = [
    { latitude: 19, longitude: 72.8, address: 'Mumbai' },
    { latitude: 28.6, longitude: 77.2, address: 'Delhi' },
  ];
  const pins = places.map((place) => addPin(map, place));
  // The box has no width yet, so fitPins waits for the map's resize event. Showing the box sets
  // off the observer, which makes the map measure itself again.
  fitPins(map, pins);
  holder.hidden = false;
  const isInSight = () => pins.every((pin) => map.getBounds().contains(pin.getLatLng()));
  // The zoom must exceed the initial 3, which shows that the map was really fitted to its pins.
  await expect.poll(() => [isInSight(), map.getZoom() > 3]).toEqual([true, true]);
});

it('the wheel and one finger scroll the page, and the mouse and two fingers move the map', async () => {
  const { holder, map } = open({});
  replace(document.body.style, 'height', '300vh');
  scrollTo(0, 0);
  const { left, top } = holder.getBoundingClientRect();
  const [x, y] = [left + 100, top + 200];
  // The point at latitude and longitude 0 shifts within the box whenever the map is moved, so it
  // serves as a measure.
  const place = () => map.latLngToContainerPoint([0, 0]);
  const start = place();

  const wheel = new WheelEvent('wheel', { deltaY: 100, bubbles: true, cancelable: true });
  // The result would be false if a listener had cancelled the event and so kept the page from
  // scrolling.
  expect(holder.dispatchEvent(wheel)).toBe(true);
  await swipe([x, y], [x, y - 30], [x, y - 60], [x, y - 90]);
  await expect.poll(() => scrollY).toBeGreaterThan(0);
  expect(place()).toEqual(start);

  // The swipe has scrolled the page, and x and y were measured at its top.
  scrollTo(0, 0);
  await userEvent.dragAndDrop(holder, holder, {
    sourcePosition: { x: 100, y: 200 },
    targetPosition: { x: 160, y: 200 },
  });
  await expect.poll(() => place().x).toBeGreaterThan(start.x);
  // Touch switches dragging off, so this movement must come from the library's handling of two
  // fingers. They stay 50 pixels apart and rise by 40.
  await touch('touchStart', [x, y], [x + 50, y]);
  await touch('touchMove', [x, y - 40], [x + 50, y - 40]);
  await expect.poll(() => place().y).toBeLessThan(start.y);
  await touch('touchEnd');
});
