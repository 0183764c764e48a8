type Field = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

const fieldsIn = (table: Element): Field[] => [
  ...table.querySelectorAll<Field>(':is(input, select, textarea)[data-input="true"]'),
];

const isChoice = (field: Field): field is HTMLInputElement =>
  ['checkbox', 'radio'].includes(field.type);

/** Identifies a field by its record and its column. The buttons of a group also differ by their values. */
function nameOf(field: Field): string {
  const row = field.closest<HTMLElement>('[data-row-index]')?.dataset.rowIndex;
  return JSON.stringify([row, field.dataset.columnId, isChoice(field) && field.value]);
}

/** Returns a function that restores what the user has typed after the rows have been drawn again. */
export function keepTypedValues(table: Element): (drawn: Element) => void {
  const values = new Map(
    fieldsIn(table).map((field) => [nameOf(field), isChoice(field) ? field.checked : field.value]),
  );
  return (drawn) => {
    for (const field of fieldsIn(drawn)) {
      const value = values.get(nameOf(field));
      if (value === undefined) continue;
      if (isChoice(field)) field.checked = value === true;
      else field.value = String(value);
    }
  };
}
