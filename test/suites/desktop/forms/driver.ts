/*
 * Lets the shared form suites operate forms of the desktop. `field` finds a cell by its item id,
 * picks the control for the cell's component type, and `driverOf` joins both into the object that
 * the cases use. The controls come from the files in the `controls` folder, so a new component
 * type needs an entry there. The rest tells the suites where the desktop differs: sample values,
 * blanks, types it doesn't draw, and exempt cases.
 */
import '#modules/FORM_FRAMEWORK';
import '#modules/ext_FORM_COMPONENTS';
import { userEvent } from 'vitest/browser';
import { type Control, type Controls, named, within } from '../../forms/fields/control';
import type { ControlDriver } from '../../forms/fields/driver';
import type { PanelsDriver } from '../../forms/panels/driver';
import { tabsByRole } from '../../forms/panels/tabsByRole';
import { elementOf } from '../../forms/stage';
import { desktopContainers } from '../containerDriver';

/**
 * Loading eagerly makes the table below complete before a case asks for a field.
 */
const files = import.meta.glob<{ controls?: Controls }>('./controls/*.ts', { eager: true });
/**
 * If two files name the same component type, the later one wins. A file without `controls` adds
 * nothing.
 */
const controls: Partial<Controls> = Object.assign(
  {},
  ...Object.values(files).map((file) => file.controls),
);

/** The desktop has no switch, and an independent lookup is a button without a value. */
const undrawn = ['TOGGLE', 'INDPNDNT_LKUP'];

const tables = 'The desktop draws a table of rows as a placeholder.';

/** Clicks the field's control, and types a digit. */
async function clickAndType(cell: HTMLElement): Promise<void> {
  // With `force`, a disabled control is clicked too, which shows whether it really refuses input.
  await userEvent.click(named(cell), { force: true });
  await userEvent.keyboard('1');
  // Browsers fire a text input's change event when it loses the focus, so without this a wrongly
  // accepted digit could go unnoticed.
  (document.activeElement as HTMLElement).blur();
}

/** A field that contains other fields has no input of its own. */
const controlOf = (cell: HTMLElement) =>
  cell.matches('.x-form-field') ? cell : within(cell, '.x-form-field');

/**
 * Binds a cell to its control. The functions query the page at each call, so they see later
 * changes inside the cell, but not a new cell that replaces it.
 */
function driverOf(cell: HTMLElement, control: Control): ControlDriver {
  const messages = () =>
    [...cell.querySelectorAll('.x-form-invalid-icon')].map((icon) => icon.textContent);
  return {
    async enter(entry) {
      // Throws so that a case can't pass by entering nothing.
      if (!control.enter) throw new Error(`A ${cell.dataset.itemType} takes no input.`);
      await control.enter(cell, entry);
    },
    addFiles: (...chosen) => userEvent.upload(within(cell, 'input[type="file"]'), chosen),
    // A control with its own attempt replaces the click and the digit, which need an element named
    // after the item.
    attemptInput: () => (control.attemptInput ?? clickAndType)(cell),
    shown: () => control.shown(cell),
    control: () => controlOf(cell),
    // The label is beside the cell, not in it.
    label: () => cell.parentElement?.querySelector('label')?.textContent ?? '',
    messages,
    // Without an error icon this is an empty text; several messages are joined by commas.
    message: () => messages().join(),
    // A cell that is laid out but has no height also counts as hidden.
    isShown: () => cell.checkVisibility() && cell.offsetHeight > 0,
    // `:disabled` covers native inputs, and the attribute covers controls built from other
    // elements.
    isEnabled: () => !controlOf(cell).matches(':disabled, [aria-disabled="true"]'),
  };
}

export const desktop: PanelsDriver = {
  binding: 'desktop',

  undrawn: { edit: undrawn, view: undrawn },
  samples: {
    AMOUNT: [
      { stored: '1234.5', shown: '1,234.50 INR', entered: '1234.5' },
      { stored: '20.00', shown: '20.00 INR', entered: '20' },
    ],
    // The user doesn't type the sign.
    RATE_FIELD: [
      { stored: '4.121', shown: '4.12%', entered: '4.121' },
      { stored: '7', shown: '7.00%', entered: '7' },
    ],
    COLOR_FIELD: [
      { stored: '14508C', shown: '14508C' },
      { stored: '1A7F4B', shown: '1A7F4B', entered: '1a7f4b' },
    ],
  },
  blanks: { DISPLAYFIELD: '--' },
  tellsCodeValue: ['HIDDEN', 'DATE', 'ITEMSELECTOR', 'INFOPANEL'],

  field(form, itemId, index = 0) {
    const cells = elementOf(form).querySelectorAll<HTMLElement>(`[data-item-id="${itemId}"]`);
    // In a repeated sub-form each row draws the same item id, so index 1 is the field in the
    // second row.
    const cell = cells[index];
    // A missing cell looks up the empty type and finds no control, so an undrawn field and an
    // unknown type both end in the error below.
    const control = controls[cell?.dataset.itemType ?? ''];
    if (!cell || !control) throw new Error(`The form has not drawn the field ${itemId}.`);
    return driverOf(cell, control);
  },

  containers: desktopContainers,
  tabs: tabsByRole,

  exemptions: {
    'a table with records': tables,
    'a table with lists by field': tables,
    'a text that a script puts into a control counts with the event of its change':
      'Scripts of the desktop change a field through its component.',
    'a handler that checks the form after an entry takes the user away from no field':
      'On the desktop, each check leads to the first wrong field.',
    'business code fills a panel with an element of its own':
      'On the desktop, business code adds a component to the panel.',
    'data that comes late leaves alone what the user has entered, or is typing':
      'On the desktop nobody can type while a form loads, since the load mask covers the page.',
    'while its files go out before a form, the user can only take them back':
      'On the desktop, a box with a button that stops the upload covers the page.',
    'a form is not sent if its user has removed a mandatory file while that went out':
      'On the desktop, a box covers the page during the upload, and a form whose upload is stopped stays.',
    'a wizard': 'The tabs of a desktop form are never steps.',
  },
};
