import { expect, test } from 'vitest';
import { TypeMap } from '#forms/definitions/typeMap';
import { itemsOf } from '#server/builders/forms';
import { productForms } from '#server/features/formExamples/productForm';

const notDrawnOnThePhone = ['EMPTY-FIELD', 'IMAGE_PICKER', 'MUL_SEL_COMBO'];

test("the sample's product form has every item type that the phone draws, and no other", () => {
  const items = productForms.flatMap(({ definition }) => itemsOf(definition));
  const drawn = Object.keys(TypeMap).filter((type) => !notDrawnOnThePhone.includes(type));
  expect(new Set(items.map(({ itemType }) => itemType))).toEqual(new Set([...drawn, 'FORM']));
});
