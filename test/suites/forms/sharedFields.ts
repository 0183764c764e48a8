import { userEvent } from 'vitest/browser';
import type { Field } from '#kit/fields/base/field';
import { type Control, type Controls, named, within } from './fields/control';
import type { ControlDriver } from './fields/driver';
import type { PanelsDriver } from './panels/driver';
import { tabsByRole } from './panels/tabsByRole';

const files = import.meta.glob<{ controls?: Controls }>('./sharedControls/*.ts', { eager: true });
const sharedControls: Controls = Object.assign(
  {},
  ...Object.values(files).map((file) => file.controls),
);

/** Taps the field's control, and types a digit. */
async function tapAndType(cell: HTMLElement): Promise<void> {
  await userEvent.click(named(cell), { force: true });
  await userEvent.keyboard('1');
  (document.activeElement as HTMLElement).blur();
}

function driverOf(cell: HTMLElement, control: Control): ControlDriver {
  const controlOf = (): HTMLElement =>
    (cell.parentCt as Partial<Field>).getControl?.() ?? named(cell);
  const messages = () =>
    [...cell.querySelectorAll('.vq-error__mandatory')].flatMap(
      ({ textContent }) => textContent || [],
    );
  return {
    async enter(entry) {
      if (!control.enter) throw new Error(`A ${cell.dataset.itemId} takes no input.`);
      await control.enter(cell, entry);
    },
    addFiles: (...chosen) => userEvent.upload(within(cell, 'input[type="file"]'), chosen),
    attemptInput: () => (control.attemptInput ?? tapAndType)(cell),
    shown: () => control.shown(cell),
    control: controlOf,
    label: () => within(cell, '.wux-label').textContent.trim(),
    messages,
    message: () => messages().join(),
    isShown: () => cell.checkVisibility() && cell.offsetHeight > 0,
    isEnabled: () => !controlOf().matches(':disabled, [aria-disabled="true"]'),
  };
}

/** These bindings have no class for a carousel of widgets and for the designer's panel. */
const undrawn = ['WIDGET_CAROUSEL', 'DESIGNER_PANEL'];

/** Operates the fields that several bindings share. Each binding adds the controls that it draws differently. */
export function sharedFields(own: Controls = {}) {
  const controls: Partial<Controls> = { ...sharedControls, ...own };
  return {
    // In view mode, an independent lookup has an empty cell.
    undrawn: { edit: undrawn, view: [...undrawn, 'INDPNDNT_LKUP'] },
    // Scripts rely on the same id for an item in each row, and for each row of a form.
    repeatsIds: ({ parentCt }) => parentCt !== undefined,

    field(form, itemId, index = 0) {
      const found = form.getFormView().querySelectorAll<HTMLElement>(`[data-item-id="${itemId}"]`);
      const cell = found[index];
      const control = controls[(cell?.parentCt as { xtype?: string } | undefined)?.xtype ?? ''];
      if (!cell || !control) throw new Error(`The form has not drawn the field ${itemId}.`);
      return driverOf(cell, control);
    },

    tabs: tabsByRole,
    backText: 'Back',
    missingFilesText: 'Please add at least one file',

    blanks: { DISPLAYFIELD: '--', TITLE: 'THING', MUL_SEL_COMBO: 'Select' },
    unlocksWithReadOnly: true,
    // A slider starts at its lowest number.
    lacks: { SLIDER_FIELD: ['emptiness'] },
    samples: {
      // The keys are stored in the order of the options.
      MUL_SEL_COMBO: [
        { stored: ['PN'], shown: 'Pune' },
        { stored: ['PN', 'KO'], shown: 'Pune, Kochi' },
      ],
      CHECKBOX: [
        { stored: 'OK', shown: 'Agreed' },
        { stored: undefined, shown: '' },
      ],
      // A colour is stored like any other text.
      COLOR_FIELD: [
        { stored: '#14508C', shown: '#14508C' },
        { stored: '#1A7F4B', shown: '#1A7F4B' },
      ],
      // In these bindings it stores texts, not keys.
      ITEMSELECTOR: [
        { stored: ['Pune'], shown: 'Pune' },
        { stored: ['Pune', 'Kochi'], shown: 'Pune, Kochi' },
      ],
      // The user changes the number in steps, starting from the lowest.
      SPINNER: [
        { stored: '1', shown: '1' },
        { stored: '2', shown: '2' },
      ],
    },
  } satisfies Partial<PanelsDriver>;
}
