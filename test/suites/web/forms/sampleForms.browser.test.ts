/*
 * Runs the shared sample cases over example forms of the server.
 */
import { productForms } from '#server/features/formExamples/productForm';
import { quoteForms } from '#server/features/formExamples/quote';
import { termsForms } from '#server/features/formExamples/terms';
import { warehouseForms } from '#server/features/formExamples/warehouse';
import { openSample, sampleFormCases } from '../../forms/sampleForms';
import { web } from './driver';

openSample('web1');

// Only the first form of each list is used, and an empty list adds none.
sampleFormCases(
  [productForms, warehouseForms, termsForms, quoteForms].flatMap(([one]) => one ?? []),
  web.undrawn.edit,
);
