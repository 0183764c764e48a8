/*
 * Runs the map view in a real browser against queued records, and reads the result from the pins
 * and panes that the map library puts on the page. The tests cover the first drawing, a refresh
 * with and without a new request, and the recovery after a refusal.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { answerRecords, requestsSent, usePrecompiledTemplates, viewSettings } from '../viewFixture';
import { MapView } from './mapView';

const viewMd = { VIEW_ID: 'V1_MINE', SYSTEM_VIEW_ID: 'V1', PRODUCT_CODE: 'P' };
/**
 * One place has its coordinates as text and the other as numbers, and both must get a pin. The
 * tags in the address must be shown as they are.
 */
const pune = { LATITUDE: '10', LONGITUDE: '20', ADDRESS: '<b>Pune</b>' };
const sea = { LATITUDE: 11, LONGITUDE: 21, ADDRESS: '' };

const pins = () => [...document.querySelectorAll<HTMLElement>('.vq-map-pin')];
const middle = (element: Element) => {
  const { left, right } = element.getBoundingClientRect();
  return (left + right) / 2;
};

let view: MapView;
const raised = vi.fn(() => []);

/**
 * The view compares `dateFilters` by identity, so a test chooses other dates by putting in a new
 * object.
 */
const portlet = { dateFilters: {} };

async function show(...records: object[]): Promise<void> {
  await answerRecords(records);
  view = new MapView({ ...viewSettings(viewMd), viewConf: { raiseEvent: raised }, portlet });
  await vi.waitFor(() => expect(document.querySelector('.leaflet-map-pane')).not.toBeNull());
}

beforeEach(usePrecompiledTemplates);
afterEach(() => view.destroy());

it('pins the places and tells their addresses as text', async () => {
  // The third record has no latitude and must not get a pin.
  await show(pune, sea, { LATITUDE: '', LONGITUDE: '5', ADDRESS: 'Nowhere' });
  expect(pins().map(({ title }) => title)).toEqual(['<b>Pune</b>', '']);
  const holder = document.querySelector('.map-holderCls') as Element;
  // The map is centred on the second pin and not between the two. A precision of 0 allows a
  // difference of less than half a pixel.
  expect(middle(pins()[1] as Element)).toBeCloseTo(middle(holder), 0);

  // A place without an address has nothing to tell, so no pop-up opens.
  pins()[1]?.click();
  expect(document.querySelector('.leaflet-popup')).toBeNull();
  // A hasty user's second tap must not close it again.
  for (const detail of [1, 2]) {
    // The rising `detail` makes the two clicks look like a double click.
    pins()[0]?.dispatchEvent(new MouseEvent('click', { bubbles: true, detail }));
  }
  const address = page.getByText('Address: <b>Pune</b>');
  await expect.element(address).toBeVisible();
  expect(address.element().closest<HTMLElement>('.leaflet-popup')?.style.opacity).toBe('1');

  expect(raised.mock.calls).toEqual([[VWEC.WIDGET_RENDERED, { elem: view.elem }]]);
  const [request] = await requestsSent();
  expect(request).toMatchObject({ INPUT_ACTION: 'INIT_DATA_ACTION', VIEW_ID: 'V1_MINE' });
});

it('draws the same places again without a request, and nothing but a map without places', async () => {
  await show(pune);
  // Two refreshes in a row both draw, but each closes the map before it, so one pane remains.
  view.refresh();
  view.refresh();
  await vi.waitFor(() => expect(pins()).toHaveLength(1));
  expect(document.querySelectorAll('.leaflet-map-pane')).toHaveLength(1);
  expect(await requestsSent()).toHaveLength(1);
  // `show` puts a new view into the variable, so the old one has to be destroyed here.
  view.destroy();
  await show();
  expect(pins()).toEqual([]);
});

it('asks again after the server has refused', async () => {
  workspaceMetadata.setControllerUrl('/records');
  await commands.answerRequests('/records', { body: '{"TRANSACTION_ERROR":"Refused"}' });
  view = new MapView({ ...viewSettings(viewMd), viewConf: { raiseEvent: raised }, portlet });
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  await answerRecords([pune]);
  // The refused request left no dates behind, so they differ from the portlet's and the refresh
  // asks again.
  view.refresh();
  await vi.waitFor(() => expect(pins()).toHaveLength(1));
});

it('asks for other places when the user has chosen other dates', async () => {
  await show(pune);
  await answerRecords([pune, sea]);
  portlet.dateFilters = { DATE_FROM: '01/02/2026' };
  view.refresh();
  await vi.waitFor(() => expect(pins()).toHaveLength(2));
  // Only the request since the latest replies were queued is listed, and it carries the new date.
  expect(await requestsSent()).toMatchObject([{ DATE_FROM: '01/02/2026' }]);
  expect(document.querySelectorAll('.leaflet-map-pane')).toHaveLength(1);
});
