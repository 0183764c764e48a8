import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VFLR } from '#core/registries/handlerRegistries';
import type { Form, Item } from '#server/builders/forms';
import { openMarket } from '../../market/market';
import { elementOf, openForm } from './stage';

/** Starts each test with the sample's listeners, on a wide screen of this user. */
export function openSample(userName: string): void {
  beforeEach(async () => {
    await page.viewport(1280, 800);
    await openMarket({}, userName);
    // The script registers the listeners before it requests a file that only the built app has.
    const script = '../../../server/features/formExamples/WSPACE_FORMS_WS.js';
    await import(/* @vite-ignore */ script).catch(() => undefined);
  });
}

/** Returns the items that a user can see, without those of the given types and their children. */
const visibleItems = (items: Item[] = [], undrawn: string[]): Item[] =>
  items
    .filter(({ itemType }) => !undrawn.includes(itemType))
    .flatMap((item) => [item, ...visibleItems(item.children, undrawn)])
    .filter(({ visibleInd }) => visibleInd === 'Y');

/** Opens these forms of the sample in edit mode and in view mode. A binding may not draw items of some types. */
export function sampleFormCases(forms: Form[], undrawn: string[] = []): void {
  test.each(
    forms.flatMap(({ id, definition }) =>
      (['edit', 'view'] as const).map((mode) => ({ id, definition, mode })),
    ),
  )('each item of the form $id is drawn in mode $mode', async ({ id, definition, mode }) => {
    expect(VFLR.getListener(id)).toBeDefined();
    const logged = vi.spyOn(LOGGER, 'error');
    onTestFinished(() => logged.mockRestore());
    const manager = await openForm({ formId: id, mode });
    const view = elementOf(manager);
    // In some bindings, the element of a sub-form has no item id.
    const isDrawn = ({ itemId }: Item) =>
      view.querySelector(`[data-item-id="${itemId}"]`) ?? manager.findField(itemId);
    const items = visibleItems(definition.children, undrawn);
    expect(items.filter((item) => !isDrawn(item))).toEqual([]);
    // A test's page doesn't have the app's pictures.
    const faults = logged.mock.calls.filter(([text]) => text !== 'Failed to load image URL:');
    expect(faults).toEqual([]);
  });
}
