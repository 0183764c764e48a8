/*
 * Drives the search field as a user would, from typing to the opened window. Before each test the
 * metadata is replaced by three items and a fresh field is drawn in a panel. The widget factory is
 * stubbed, so a found widget is just a panel that shows its id, and the calls tell which item was
 * opened.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VWMC, VWMH } from '#core/registries/menuHandlers';
import { VRB } from '#core/texts/resourceBundle';
import { type SearchItem, searchItems } from '#metadata/holders/searchItems';
import { Panel } from '../../toolkit/panel/panel';
import { widgetFactory } from '../../widgets/building/widgetFactory';
import { SearchBar } from './searchBar';

/**
 * One name for each way of reading it: a key in the bundle, a widget's text that isn't a key, and
 * a form's text, which is decoded but never looked up, so LBL_STAGES stays as it is.
 */
const items: SearchItem[] = [
  { ITEM_TYPE: 'WIDGET', ITEM_ID: 'STAGES', DISPLAY_KEY_NM: 'LBL_STAGES' },
  { ITEM_TYPE: 'WIDGET', ITEM_ID: 'BIDS', DISPLAY_KEY_NM: 'Bids <by> stage' },
  { ITEM_TYPE: 'FORM', WS_MENU_ID: 'NOTE', DISPLAY_KEY_NM: 'LBL_STAGES &amp; bids' },
];

beforeEach(() => {
  VRB.addBundle('common', {
    LBL_STAGES: 'Orders &amp; bids <b>by</b> stage',
    TARVO_EMPTY_TEXT: 'Find &amp; open a widget',
  });
  // Has to come before the search bar is created, which reads the items into a field at once.
  vi.spyOn(searchItems, 'getTarvoMetadata').mockReturnValue(items);
  const bar = new Panel({ items: new SearchBar().getSearchComp(), renderTo: document.body });
  onTestFinished(() => {
    bar.destroy();
    vi.restoreAllMocks();
  });
});

const field = () => page.getByPlaceholder('Find & open a widget');
const choose = (name: string) => userEvent.click(page.getByRole('option', { name, exact: true }));

test('a widget is found by any part of its name, and opens in a window', async () => {
  const built = vi.spyOn(widgetFactory, 'getInstance').mockImplementation((id) => ({
    mv: new Panel({ html: `Widget ${id}` }),
  }));
  // All three names hold this text, the last one in capitals.
  await field().fill('stage');
  expect(
    page
      .getByRole('option')
      .elements()
      .map(({ textContent }) => textContent),
  ).toEqual(['Orders & bids by stage', 'Bids <by> stage', 'LBL_STAGES & bids']);
  await choose('Bids <by> stage');
  expect(built).toHaveBeenCalledExactlyOnceWith('BIDS');
  await expect.element(page.getByRole('dialog', { name: 'Bids <by> stage' })).toBeVisible();
  await userEvent.keyboard('{Escape}');
  expect(document.querySelector('dialog')).toBeNull();
  // The field was blurred when the item was chosen, so the window gives the focus back as it
  // closes.
  await expect.element(field()).toHaveFocus();
  await expect.element(field()).toHaveValue('');
  // The field is read-only from the choice until a short timer ends, hence the polling.
  await expect.poll(() => (field().element() as HTMLInputElement).readOnly).toBe(false);
});

test('a name that nothing has is told', async () => {
  await field().fill('xyz');
  const list = page.getByRole('listbox').element();
  // The message is generated by the style sheet, so it isn't in the text of the list, and the
  // computed value has quotes.
  expect(getComputedStyle(list, '::before').content).toBe('"No results found"');
});

test('Enter opens what the user has named in full', async () => {
  const built = vi
    .spyOn(widgetFactory, 'getInstance')
    .mockImplementation((id) => ({ mv: new Panel({ html: `Widget ${id}` }) }));
  // Only part of a name, so Enter opens nothing. The single call expected below proves it.
  await field().fill('orders');
  await userEvent.keyboard('{Enter}');
  // The whole name counts even though the case differs.
  await field().fill('bids <by> stage');
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('dialog', { name: 'Bids <by> stage' })).toBeVisible();
  expect(built).toHaveBeenCalledExactlyOnceWith('BIDS');
  await userEvent.keyboard('{Escape}');
  await expect.element(field()).toHaveValue('');
});

test('a form opens through the menu, and what fails is logged', async () => {
  const open = vi.fn();
  // A form is opened by its WS_MENU_ID, under which its click handler is registered.
  VWMH.registerHandler('NOTE', VWMC.EVENT_CLICK, open);
  await field().fill('lbl');
  await choose('LBL_STAGES & bids');
  expect(open).toHaveBeenCalledOnce();

  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  vi.spyOn(widgetFactory, 'getInstance').mockImplementation(() => {
    throw new Error('No module');
  });
  await field().fill('orders');
  await choose('Orders & bids by stage');
  expect(error.mock.lastCall?.[0]).toBe('Widget file has not been loaded.');
  // The error is caught before the field is cleared, so a failure doesn't leave the old choice in
  // it.
  await expect.element(field()).toHaveValue('');
});
