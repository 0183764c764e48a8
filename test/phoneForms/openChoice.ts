import { expect } from 'vitest';
import { page } from 'vitest/browser';
import type { FormField } from '#forms/contract/field';
import type { FormConfig } from '#forms/manager/formManager';
import { $ } from '#kit/document/jquery';
import { ModalWindow } from '#phone/windows/modalWindow';
import { FieldStage, itemId } from '../suites/forms/fields/stage';
import { choices } from '../suites/forms/fields/table/choices';
import { phone } from '../suites/phone/forms/driver';

/** Opens a form with one field of the table of choices, and also returns the field's own object. */
export async function openChoice<Field extends FormField>(
  itemType: string,
  stored?: unknown,
  properties?: object,
  config?: FormConfig,
) {
  const kind = choices.find((one) => one.itemType === itemType);
  if (!kind) throw new Error(`The table has no ${itemType}.`);
  const opened = await (await new FieldStage(phone, kind).serve(properties)).open(stored, config);
  const { manager } = opened;
  return {
    ...opened,
    component: manager.findField(itemId) as Field,
    /** Moves the form into a window, which closes with the form. */
    async moveIntoWindow() {
      const [modalContent] = $(manager.getFormView()).detach();
      const modal = new ModalWindow({ modalContent });
      manager.own(() => modal.hideModal());
      await expect.element(page.getByRole('dialog')).toBeVisible();
    },
  };
}
