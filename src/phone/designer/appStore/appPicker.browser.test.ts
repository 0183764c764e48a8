/*
 * Opens the app picker with ten apps and checks searching, previewing, choosing and saving
 * together. The choice lives in the marks on the tiles, so the tests read those marks, or what
 * renderWidgets receives after a save. W3 is already chosen whenever the picker opens, which
 * several expected values depend on.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { untypedRegistry as VLCR } from '#core/registries/componentRegistry';
import { $ } from '#kit/document/jquery';
import { metadataCache } from '#metadata/cache/metadataCache';
import { usePrecompiledTemplates } from '../../views/viewFixture';
import '../../windows/dialog';
import { chooseApp } from './appMarks';
import { AppStore } from './appStore';

/**
 * Writes the app's id into the preview, so the text of the preview tells which app was drawn.
 */
class Renderer {
  constructor({ itemId, container }: { itemId: string; container: string }) {
    $(container).append(itemId);
  }

  getItem(): void {}
}

/**
 * W1 to W7 belong to SALES, W8 to W10 to STOCK. The encoded space in the name matches a typed
 * space only once the name has been decoded.
 */
const app = (number: number) => ({
  WIDGET_ID: `W${number}`,
  WGT_DISPLAY_NM: `New&#32;order ${number}`,
  PRODUCT_CATEGORY: number < 8 ? 'SALES' : 'STOCK',
});

const renderWidgets = vi.fn();
/**
 * Leaves out elements that are hidden themselves and those inside a hidden one.
 */
const visible = (selector: string) => $(selector).not('.hidden, .hidden *');
const tap = (selector: string) => visible(selector).last().trigger('click');
const listed = () =>
  $('.dyv-app-result')
    .get()
    .map(({ dataset }) => dataset.listId);
const search = (text: string) => userEvent.fill($('.dyv-search-input')[0] as Element, text);

beforeEach(() => {
  usePrecompiledTemplates();
  renderWidgets.mockClear();
  VLCR.registerCmp({ COMPONENT: 'DYNAMIC_WIDGET_RENDERER', LAYOUT: 'CUSTOM' }, Renderer);
  vi.spyOn(metadataCache, 'getMetaData').mockImplementation((_type, _id, callback) =>
    callback('{}'),
  );
  $('body').html('<div id="FOOTER_DIV"></div>');
  const apps = Array.from({ length: 10 }, (_, index) => app(index + 1));
  new AppStore({ scope: { filterWidgets: () => chooseApp('W3'), renderWidgets } }).createDYVModal({
    WIDGET_META_DATA: Object.fromEntries(apps.map((one) => [one.WIDGET_ID, one])),
    PRODUCT_CATEGORY_WIDGETS_MAP: ['ALL', 'STOCK'].map((PRODUCT_CATEGORY) => ({
      PRODUCT_CATEGORY,
    })),
  });
});

it('the search finds five apps at most, previews them and takes part in the choice', async () => {
  await search('NEW ORDER');
  // All ten names match, whatever the case of the letters, but only the first five are listed.
  expect(listed()).toEqual(['W1', 'W2', 'W3', 'W4', 'W5']);
  expect(visible('[data-deselect]').attr('data-deselect')).toBe('W3');
  tap('[data-select="W2"]');
  tap('[data-deselect="W3"]');
  tap('[data-dyv-id="W2"]');
  // The preview takes the place of the other results.
  expect(listed()).toEqual(['W2']);
  await vi.waitFor(() => expect($('.data-preview-area').text()).toBe('W2'));
  tap('[data-dyv-id="W2"]');
  expect($('.data-preview-area')).toHaveLength(0);
  await search('');
  expect(listed()).toEqual([]);

  tap('[data-item-id="STOCK"]');
  expect(visible('.dyv-app')).toHaveLength(3);
  // The search stays within the active category: W1 also contains a 1, but it belongs to SALES.
  await search('1');
  expect(listed()).toEqual(['W10']);
  tap('.dyv-save');
  // W2 is saved although the STOCK category hides its tile. W3 was dropped among the results.
  expect(renderWidgets.mock.calls).toEqual([[[{ widgetId: 'W2', productCategory: 'SALES' }]]]);
});

it('a tap anywhere on a tile chooses its app, and the next one drops it', () => {
  // Each tap goes to the last tile, W10. The first chooses it, the second drops it, so W3 is the
  // last one marked, and the third chooses it again.
  tap('.dyv-app b');
  tap('.dyv-app .dyv-marked');
  expect(visible('.dyv-app-marked').get(-1)?.dataset.widgetId).toBe('W3');
  tap('.dyv-app [data-app-select]');
  expect(visible('.dyv-app-marked').get(-1)?.dataset.widgetId).toBe('W10');
});

it('a double tap chooses an app, too, in the list and among the results', async () => {
  // The second click must not undo the first, neither on a tile nor on the control that replaces
  // the select control.
  await userEvent.dblClick($('.dyv-app b')[0] as Element);
  await search('Order 2');
  await userEvent.dblClick($('[data-select="W2"]')[0] as Element);
  const chosen = visible('.dyv-app-marked').get();
  expect(chosen.map(({ dataset }) => dataset.widgetId)).toEqual(['W1', 'W2', 'W3']);
});

it('a preview that comes late does not show in that of another app', async () => {
  const late: (() => void)[] = [];
  vi.spyOn(metadataCache, 'getMetaData').mockImplementation((_type, _id, callback) => {
    // The answers are held until both previews have been requested. By then the second search has
    // removed the preview of W1.
    late.push(() => callback('{}'));
  });
  for (const number of [1, 2]) {
    await search(`Order ${number}`);
    tap(`[data-dyv-id="W${number}"]`);
  }
  for (const arrive of late) arrive();
  await vi.waitFor(() => expect($('.data-preview-area').text()).toBe('W2'));
});

it.each([
  [0, 'stays'],
  [9, 'closes'],
  [10, 'stays'],
])('with %i apps the picker %s', (count, result) => {
  // Numbers above the count are dropped explicitly, because W3 starts out chosen.
  for (let number = 1; number <= 10; number += 1) chooseApp(`W${number}`, number <= count);
  tap('.dyv-save');
  expect($('.dyv-picker')).toHaveLength(result === 'stays' ? 1 : 0);
  expect(renderWidgets.mock.calls.flat(2)).toHaveLength(result === 'stays' ? 0 : count);
});
