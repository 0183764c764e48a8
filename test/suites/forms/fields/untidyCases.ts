/*
 * Opens a form with the same value written in other ways, and expects the field to show it as
 * usual without a change to the model. `write` turns the first sample into each form that the kind
 * lists, and null is added for kinds that can be empty. Each of these is opened in each mode that
 * the binding draws.
 */
import { expect, test } from 'vitest';
import type { OtherForm } from './kind';
import { type FieldStage, itemId, textOf } from './stage';

/** Writes the letters of words as character references. Keys have only capitals, and stay as they are. */
const referenced = (value: unknown): unknown =>
  Array.isArray(value)
    ? value.map(referenced)
    : String(value).replace(/(?<=[A-Z])[a-z]|@/g, (letter) => `&#${letter.charCodeAt(0)};`);

/**
 * For references, only a small letter right after a capital and the @ are rewritten: in Pune just
 * the u, in PN nothing.
 */
const write: Record<OtherForm, (stored: unknown) => unknown> = {
  references: referenced,
  blanks: (stored) => (Array.isArray(stored) ? stored.map((key) => ` ${key}`) : ` ${stored}`),
  // The number stays equal: 15 becomes 15.000, and 1234.5 becomes 1234.5000.
  zeros: (stored) => (String(stored).includes('.') ? `${stored}000` : `${stored}.000`),
  number: Number,
};

/** A form may come from any of the marketplace's servers, and nobody has to tidy up after them. */
export function untidyCases(stage: FieldStage): void {
  const { samples, otherForms = [], properties = {} } = stage.kind;
  const [first] = samples;
  if (!stage.has('value')) return;

  test('other forms of a value show the same, are valid, and count as no change', async () => {
    const { rawValues } = properties as { rawValues?: string[] };
    // The labels of options come with references too, while their keys are served unchanged.
    const { open } = await stage.serve(rawValues && { rawValues: referenced(rawValues) });
    // References must be decoded in the model. The other forms must stay there just as they came,
    // so a key with a blank before it keeps the blank.
    const given = otherForms.map((form) => ({
      stored: write[form](first.stored),
      kept: form === 'references' ? first.stored : write[form](first.stored),
      isEmpty: false,
    }));
    if (stage.has('emptiness')) given.push({ stored: null, kept: null, isEmpty: true });

    for (const { stored, kept, isEmpty } of given) {
      for (const mode of stage.modes) {
        // Soft checks go on after a failure, so this text is needed to tell which form and mode
        // failed.
        const form = `${JSON.stringify(stored)} in ${mode} mode`;
        const { manager, field, untilShown } = await open(stored, { mode });
        if (!isEmpty) await untilShown(textOf(first, mode));
        else expect.soft(field.shown(), form).not.toContain('null');
        if (mode === 'edit' && stage.has('input')) {
          // Entering and leaving a field may tidy its text, and that must not count as a change by
          // the user.
          field.control().focus();
          field.control().blur();
        }
        expect.soft(field.messages(), form).toEqual([]);
        expect.soft(manager.isFormValid(), form).toBe(true);
        // Compares the whole data, so a key that the form adds by itself fails as well.
        expect.soft(manager.getModelData(), form).toEqual({ [itemId]: kept });
        expect.soft(manager.model.dataChanged, form).toBe(false);
        manager.destroy();
      }
    }
  });
}
