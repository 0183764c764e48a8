import { expect, test } from 'vitest';
import { TypeMap } from '#forms/definitions/typeMap';
import { itemsOf } from '#server/builders/forms';
import { productForms } from '#server/features/formExamples/productForm';

const left = ['EMPTY-FIELD', 'MUL_SEL_COMBO'];

test("the sample's product form has every item type but two, which the phone doesn't draw", () => {
  const items = productForms.flatMap(({ definition }) => itemsOf(definition));
  const expected = Object.keys(TypeMap).filter((type) => !left.includes(type));
  expect(new Set(items.map(({ itemType }) => itemType))).toEqual(new Set([...expected, 'FORM']));
});
