import { focusQuietly } from '#core/events/quietFocus';
import type { RecordChange } from '#core/store/recordChanges';
import type { StoreRecord } from '#core/store/storeRecord';
import { endTyping } from '#kit/document/forms/endTyping';
import { fieldValue } from '#kit/document/forms/fieldValue';

type Field = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

const fieldsIn = (table: Element): Field[] => [
  ...table.querySelectorAll<Field>(':is(input, select, textarea)[data-input="true"]'),
];

const isChoice = (field: Field): field is HTMLInputElement =>
  ['checkbox', 'radio'].includes(field.type);

/** Any other field shows what its template makes of the record. */
function isEdited(field: Field): boolean {
  if (isChoice(field)) return field.checked !== field.defaultChecked;
  if (!(field instanceof HTMLSelectElement)) return field.value !== field.defaultValue;
  const options = [...field.options];
  if (field.multiple) return options.some((one) => one.selected !== one.defaultSelected);
  const first = options.find(({ defaultSelected }) => defaultSelected) ?? options[0];
  return field.value !== first?.value;
}

/** Both fields are of the same type. */
function restore(field: Field, earlier: Field): void {
  // The browser refuses the name of a file, but takes the file itself.
  if (field.type === 'file') {
    (field as HTMLInputElement).files = (earlier as HTMLInputElement).files;
    return;
  }
  field.value = earlier.value;
  if (isChoice(field)) field.checked = (earlier as HTMLInputElement).checked;
  if (field.type !== 'select-multiple') return;
  const chosen = fieldValue(earlier);
  for (const option of (field as HTMLSelectElement).options) {
    option.selected = chosen.includes(option.value);
  }
}

/**
 * Returns a function that lets the user go on typing in another field at the same place of its text. The browser doesn't
 * tell the place in a number or an e-mail address, so the user goes on at its end.
 */
function keepPlace(focused: Element | null): (field: Field) => void {
  const { selectionStart, selectionEnd } = (focused ?? {}) as Partial<HTMLInputElement>;
  return (field) => {
    if (['number', 'email'].includes(field.type)) {
      const { value } = field;
      field.value = '';
      field.value = value;
    }
    focusQuietly(field);
    const hasPlace = typeof selectionStart === 'number' && !(field instanceof HTMLSelectElement);
    if (hasPlace) field.setSelectionRange(selectionStart, selectionEnd ?? selectionStart);
  };
}

/** A column may have a field of each type. The buttons of a group differ by their values. */
const nameOf = (field: Field): string =>
  JSON.stringify([field.dataset.columnId, field.type, isChoice(field) && field.value]);

function recordOf(field: Field, records: StoreRecord[]): StoreRecord | undefined {
  const row = field.closest<HTMLElement>('[data-row-index]');
  return records[Number(row?.dataset.rowIndex)];
}

/**
 * Returns a function that restores what the user has typed after the rows of these records have been drawn again. Where a
 * script has changed the column of a field, the field shows that.
 */
export function keepTypedValues(
  table: Element,
  records: StoreRecord[],
  changes: RecordChange[] = [],
): (drawn: StoreRecord[]) => void {
  const focused = document.activeElement;
  const goOnTyping = keepPlace(focused);
  // Business code has not heard yet of what the user is typing.
  endTyping(table);
  const isReplaced = (record?: StoreRecord, columnId = '') =>
    changes.some(
      ({ newRecord, updatedRecord = newRecord }) =>
        newRecord === record && columnId in updatedRecord,
    );
  const kept = new Map<StoreRecord | undefined, Map<string, Field>>();
  for (const field of fieldsIn(table)) {
    const record = recordOf(field, records);
    kept.set(record, (kept.get(record) ?? new Map()).set(nameOf(field), field));
  }
  return (drawn) => {
    for (const field of fieldsIn(table)) {
      const record = recordOf(field, drawn);
      const earlier = kept.get(record)?.get(nameOf(field));
      if (!earlier) continue;
      if (isEdited(earlier) && !isReplaced(record, field.dataset.columnId)) restore(field, earlier);
      if (earlier === focused) goOnTyping(field);
    }
  };
}
