import '#modules/FORM_FRAMEWORK';
import '#modules/ext_FORM_COMPONENTS';
import { userEvent } from 'vitest/browser';
import type { Mode } from '#forms/contract/definition';
import { TypeMap } from '#forms/definitions/typeMap';
import { type Control, type Controls, named, within } from '../../forms/fields/control';
import type { ControlDriver, FieldsDriver } from '../../forms/fields/driver';
import { elementOf } from '../../forms/stage';
import { desktopContainers } from '../containerDriver';

const files = import.meta.glob<{ controls?: Controls }>('./controls/*.ts', { eager: true });
const controls: Partial<Controls> = Object.assign(
  {},
  ...Object.values(files).map((file) => file.controls),
);

/** A type waits until its component has a driver. */
const undrawnIn = (mode: Mode) =>
  Object.entries(TypeMap).flatMap(([itemType, types]) =>
    types?.[mode] && controls[types[mode]] ? [] : itemType,
  );

const tables = 'The desktop draws a table of rows as a placeholder.';

/** Clicks the field's control, and types a digit. */
async function clickAndType(cell: HTMLElement): Promise<void> {
  await userEvent.click(named(cell), { force: true });
  await userEvent.keyboard('1');
  (document.activeElement as HTMLElement).blur();
}

function driverOf(cell: HTMLElement, control: Control): ControlDriver {
  const messages = () =>
    [...cell.querySelectorAll('.x-form-invalid-icon')].map((icon) => icon.textContent);
  return {
    async enter(entry) {
      if (!control.enter) throw new Error(`A ${cell.dataset.itemType} takes no input.`);
      await control.enter(cell, entry);
    },
    addFiles: (...chosen) => userEvent.upload(within(cell, 'input[type="file"]'), chosen),
    attemptInput: () => (control.attemptInput ?? clickAndType)(cell),
    shown: () => control.shown(cell),
    control: () => within(cell, '.x-form-field'),
    label: () => cell.parentElement?.querySelector('label')?.textContent ?? '',
    messages,
    message: () => messages().join(),
    isShown: () => cell.checkVisibility() && cell.offsetHeight > 0,
    isEnabled: () => !within(cell, '.x-form-field').matches(':disabled, [aria-disabled="true"]'),
  };
}

export const desktop: FieldsDriver = {
  binding: 'desktop',

  undrawn: { edit: undrawnIn('edit'), view: undrawnIn('view') },
  tellsCodeValue: ['HIDDEN', 'DATE', 'ITEMSELECTOR', 'INFOPANEL'],

  field(form, itemId, index = 0) {
    const cells = elementOf(form).querySelectorAll<HTMLElement>(`[data-item-id="${itemId}"]`);
    const cell = cells[index];
    const control = controls[cell?.dataset.itemType ?? ''];
    if (!cell || !control) throw new Error(`The form has not drawn the field ${itemId}.`);
    return driverOf(cell, control);
  },

  containers: desktopContainers,

  waiting: {
    'a table with records': tables,
    'a table with lists by field': tables,
  },
};
