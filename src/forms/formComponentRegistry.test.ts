import { expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import type { ItemConfig } from './contract/itemConfig';
import { VFCR } from './formComponentRegistry';

class TextField {
  constructor(readonly config: ItemConfig & { cell?: string }) {}
  validate = () => true;
}

/** The compiler checks these lines. They never run. */
function _refusedByTheCompiler(): void {
  const field = { COMP_TYPE: 'FORM_FIELDS', COMP_NAME: 'wux-textfield' } as const;
  // @ts-expect-error A date is no field.
  VFCR.registerFormCmp(field, Date);
  // @ts-expect-error The criteria are misspelt.
  VFCR.registerFormCmp({ COMP_TYPE: 'wux-feildset' }, TextField);
  // @ts-expect-error A text field has no rows.
  VFCR.registerFormCmp({ COMP_TYPE: 'vq-multiform' }, TextField);
  const Field = VFCR.getFormCmp(field);
  // @ts-expect-error A field is not built from a number.
  if (Field) new Field(5);
}

test('finds a class by equal criteria, and logs nothing for a missing one', () => {
  const error = vi.spyOn(LOGGER, 'error');
  VFCR.registerFormCmp({ COMP_TYPE: 'FORM_FIELDS', COMP_NAME: 'wux-textfield' }, TextField);
  expect(VFCR.getFormCmp({ COMP_NAME: 'wux-textfield', COMP_TYPE: 'FORM_FIELDS' })).toBe(TextField);
  expect(VFCR.getFormCmp({ COMP_TYPE: 'FORM_FIELDS', COMP_NAME: 'wux-TextField' })).toBeUndefined();
  expect(VFCR.getFormCmp({ COMP_TYPE: 'wux-fieldset' })).toBeUndefined();
  expect(error).not.toHaveBeenCalled();
  expect(vq.core).toHaveProperty('form.FormRegistry', VFCR);
});
