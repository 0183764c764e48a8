type Field = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

/** Returns what stands in a field. The browser names only the first choice of a list from which the user chooses several. */
export const fieldValue = (field: Field): string | string[] =>
  field instanceof HTMLSelectElement && field.multiple
    ? [...field.selectedOptions].map(({ value }) => value)
    : field.value;
