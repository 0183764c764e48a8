import '#modules/FORM_FRAMEWORK';
import '#modules/jqtbs_FORM_COMPONENTS';
import { userEvent } from 'vitest/browser';
import { type Control, type Controls, named, within } from '../../forms/fields/control';
import type { ControlDriver } from '../../forms/fields/driver';
import type { PanelsDriver } from '../../forms/panels/driver';
import { phoneContainers } from '../containerDriver';

const files = import.meta.glob<{ controls?: Controls }>('./controls/*.ts', { eager: true });
const controls: Partial<Controls> = Object.assign(
  {},
  ...Object.values(files).map((file) => file.controls),
);

const tappable = 'input, textarea, select, button, a, [data-item-id]';
const messages = '[type="Error_Msg_Position"], [type="error_Msg"] > .sr-only';

/** Taps the first and the last of the field's controls, and types a digit after each tap. */
async function tapAndType(cell: HTMLElement): Promise<void> {
  const seen = [...cell.querySelectorAll(tappable)].filter((one) => one.checkVisibility());
  for (const target of new Set([...seen.slice(0, 1), ...seen.slice(-1)])) {
    await userEvent.click(target, { force: true });
    await userEvent.keyboard('1');
  }
  (document.activeElement as HTMLElement).blur();
}

function driverOf(cell: HTMLElement, control: Control): ControlDriver {
  const controlOf = () => cell.querySelector<HTMLElement>('[data-control]') ?? named(cell);
  const messagesOf = () => [...cell.querySelectorAll(messages)].map((one) => one.textContent);
  return {
    async enter(entry) {
      if (!control.enter) throw new Error(`A ${cell.dataset.itemType} takes no input.`);
      await control.enter(cell, entry);
    },
    addFiles: (...chosen) => userEvent.upload(within(cell, 'input[type="file"][multiple]'), chosen),
    attemptInput: () => (control.attemptInput ?? tapAndType)(cell),
    shown: () => control.shown(cell),
    control: controlOf,
    label: () => within(cell, '[data-item-type="vq-fieldlabel"]').textContent.trim(),
    messages: messagesOf,
    message: () => messagesOf().join(),
    isShown: () => cell.checkVisibility() && cell.offsetHeight > 0,
    isEnabled: () => !controlOf().matches(':disabled, [aria-disabled="true"]'),
  };
}

export const phone: PanelsDriver = {
  binding: 'phone',

  undrawn: {
    edit: ['MUL_SEL_COMBO', 'IMAGE_PICKER'],
    view: ['MUL_SEL_COMBO', 'IMAGE_PICKER', 'INDPNDNT_LKUP'],
  },

  field(form, itemId, index = 0) {
    const cells = `[data-item-id="${itemId}"][data-item-type]`;
    const cell = form.getFormView().querySelectorAll<HTMLElement>(cells)[index];
    if (!cell?.firstChild) throw new Error(`The form has not drawn the field ${itemId}.`);
    // The cell of a composite's child doesn't say which type the child has.
    const control = controls[(cell.parentCt as { xtype?: string } | undefined)?.xtype ?? ''];
    if (!control) throw new Error(`The driver does not know a ${cell.dataset.itemType}.`);
    return driverOf(cell, control);
  },

  containers: phoneContainers,

  tabs: (form) =>
    [...form.getFormView().querySelectorAll<HTMLElement>('[data-item="tab-strip"] > a')].map(
      (head) => ({ head, isOpen: head.parentElement?.classList.contains('active') === true }),
    ),
  backText: 'Previous',
  succeedsWithoutRow: true,

  exemptions: {
    "the handlers of a tab's form have a say in its check":
      'The phone asks the handlers of a form about the whole form alone.',
    'the wrapper tells what its panels hold, and empties those that are named':
      'Business code asks the panels themselves on the phone.',
  },
};
