/*
 * Clicks through the category and layout buttons in a real browser and compares the messages they
 * send with the recorded calls. Each test draws its own panels, which are destroyed afterwards
 * because the buttons are looked up in the whole document.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import { drawPanels } from './storeFixture';

let panels: ReturnType<typeof drawPanels>;

beforeEach(() => page.viewport(1280, 800));
afterEach(() => panels.store.destroy());

/**
 * Lists the pressed buttons of both groups in document order, so the category comes before the
 * layout.
 */
const pressed = () =>
  [...document.querySelectorAll('[aria-pressed="true"]')].map(({ textContent }) => textContent);

test('categories have their captions as texts, and each click loads one', async () => {
  VRB.addBundle('shop', { CAPTION: 'Goods &amp; more' });
  const category = (BUNDLE_KEY: string, PRODUCT_CATEGORY_DISPLAY_NM: string) => ({
    PRODUCT_CATEGORY: 'LISTS',
    PRODUCT_CATEGORY_DISPLAY_NM,
    BUNDLE_KEY,
    WIDGETS: [],
  });
  // These stand for markup that must appear as plain text, a word that counts as no text, and a
  // caption too long for its button.
  const captions = ['<b>Two</b>', 'null', 'A very long caption that has no room in the column'];
  panels = drawPanels({
    getProductCategory: () => [
      category('shop', 'CAPTION'),
      ...captions.map((caption) => category('', caption)),
    ],
  });
  const buttons = [...panels.categoryPanel.element.querySelectorAll('button')];
  expect(buttons.map(({ textContent }) => textContent)).toEqual([
    'Goods & more',
    '<b>Two</b>',
    '',
    captions[2],
  ]);
  expect(buttons.map(({ dataset }) => dataset.originalTitle)).toEqual([
    'Goods & more',
    ...captions,
  ]);
  // Before the two dots there must be a character that is not a dot, so three dots would fail.
  expect(panels.categoryPanel.getText(captions[2], 120)).toMatch(/^A very.*[^.]\.\.$/);

  const second = page.getByRole('button', { name: '<b>Two</b>' });
  await second.click();
  // The button is already pressed now, yet the click must send the message again and leave it
  // pressed.
  await second.click();
  expect(pressed()[0]).toBe('<b>Two</b>');
  expect(panels.calls).toEqual([
    ['availableWidgetPanel', 'categoryLoader'],
    ['availableWidgetPanel', 'categoryLoader'],
  ]);
});

test('a new workspace has no name, and as many columns as the first layout', async () => {
  panels = drawPanels();
  const { propertyPanel, selectedWidgetPanel, calls } = panels;
  expect([pressed(), selectedWidgetPanel.getLayoutData().LAYOUT_CATAGORY]).toEqual([
    ['Lists', 'Two-Column'],
    'TWO-COLUMN',
  ]);
  // CIRCLE has no column count and leads to 'dummyMethod', and the repeated STACK must be sent
  // twice.
  for (const name of ['THREE-COLUMN', 'CIRCLE', 'STACK', 'STACK']) {
    await page.getByRole('button', { name }).click();
  }
  expect(calls.map(([, operation]) => operation)).toEqual([
    'convertTo3column',
    'dummyMethod',
    'convertTo1column',
    'convertTo1column',
  ]);
  expect(selectedWidgetPanel.getLayoutData().LAYOUT_CATAGORY).toBe('STACK');
  expect(propertyPanel.getWorkspaceName()).toBe('');
  await page
    .getByRole('textbox', { name: 'Name of the workspace' })
    .fill('More than twenty letters');
  // A name of more than twenty letters must come back uncut.
  expect(propertyPanel.getWorkspaceName()).toBe('More than twenty letters');
});
