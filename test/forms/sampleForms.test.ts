import { expect, test } from 'vitest';
import { TypeMap } from '#forms/definitions/typeMap';
import { itemsOf } from '#server/builders/forms';
import { productForms } from '#server/features/formExamples/productForm';

/** The phone doesn't draw the first two, and other forms of the sample have the spinner. */
const left = ['EMPTY-FIELD', 'MUL_SEL_COMBO', 'SPINNER'];

test("the sample's product form has every other item type", () => {
  const items = productForms.flatMap(({ definition }) => itemsOf(definition));
  const expected = Object.keys(TypeMap).filter((type) => !left.includes(type));
  expect(new Set(items.map(({ itemType }) => itemType))).toEqual(new Set([...expected, 'FORM']));
});
