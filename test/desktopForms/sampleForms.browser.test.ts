import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VFLR } from '#core/registries/handlerRegistries';
import { itemsOf } from '#server/builders/forms';
import { productForms } from '#server/features/formExamples/productForm';
import { quoteForms } from '#server/features/formExamples/quote';
import { supplierForms } from '#server/features/formExamples/supplier';
import { termsForms } from '#server/features/formExamples/terms';
import { warehouseForms } from '#server/features/formExamples/warehouse';
import { openMarket } from '../market/market';
import '../suites/desktop/forms/driver';
import { elementOf, openForm } from '../suites/forms/stage';

const forms = [productForms, warehouseForms, termsForms, quoteForms, supplierForms].flatMap(
  ([one]) => one ?? [],
);

beforeEach(async () => {
  await page.viewport(1280, 800);
  await openMarket({}, 'desk1');
  // The script has registered the listeners when it asks for a file that only the built app has.
  const script = '../../server/features/formExamples/WSPACE_FORMS_WS.js';
  await import(/* @vite-ignore */ script).catch(() => undefined);
});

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
  const missing = itemsOf(definition)
    .filter(({ visibleInd }) => visibleInd === 'Y')
    .filter(({ itemId }) => !view.querySelector(`[data-item-id="${itemId}"]`));
  expect(missing).toEqual([]);
  // The pictures of the app are not on a test's page.
  const faults = logged.mock.calls.filter(([text]) => text !== 'Failed to load image URL:');
  expect(faults).toEqual([]);
});

test.each([
  ['WAREHOUSE_FORM', 'ADD_WAREHOUSE', true],
  ['QUOTE_FORM', 'LINES_SET', false],
])(
  'a desk has no wizard and no table, so the form %s has its item %s on show: %s',
  async (formId, itemId, isShown) => {
    const manager = await openForm({ formId });
    const item = elementOf(manager).querySelector(`[data-item-id="${itemId}"]`);
    expect(item?.checkVisibility()).toBe(isShown);
  },
);
