/*
 * Runs the shared sample form cases on the desktop, with the desktop driver and the modules those
 * forms need loaded by import. A second test checks how two of the forms appear when their own
 * layouts are not available.
 */
import { expect, test } from 'vitest';
import { productForms } from '#server/features/formExamples/productForm';
import { quoteForms } from '#server/features/formExamples/quote';
import { supplierForms } from '#server/features/formExamples/supplier';
import { termsForms } from '#server/features/formExamples/terms';
import { warehouseForms } from '#server/features/formExamples/warehouse';
import '#modules/ext_VQ_VIEW_BASE';
import '#modules/MV_ext_CHART';
import '../suites/desktop/forms/driver';
import { openSample, sampleFormCases } from '../suites/forms/sampleForms';
import { elementOf, openForm } from '../suites/forms/stage';

openSample('desk1');

// The first form of each list is taken. An empty list would add nothing, because the fallback is
// an empty array that flatMap drops.
sampleFormCases(
  [productForms, warehouseForms, termsForms, quoteForms, supplierForms].flatMap(
    ([one]) => one ?? [],
  ),
);

test.each([
  ['WAREHOUSE_FORM', 'ADD_WAREHOUSE', true],
  ['QUOTE_FORM', 'LINES_SET', false],
])(
  'a desk has no wizard and no table, so the form %s has its item %s on show: %s',
  async (formId, itemId, isShown) => {
    const manager = await openForm({ formId });
    // A missing item gives undefined in the check below, which equals neither true nor false, so a
    // wrong id cannot pass as hidden.
    const item = elementOf(manager).querySelector(`[data-item-id="${itemId}"]`);
    expect(item?.checkVisibility()).toBe(isShown);
  },
);
