/** Writes a text into a field. Only the user can choose a file, so code takes away one that the text doesn't name. */
export function writeText(field: HTMLInputElement | HTMLTextAreaElement, text: string): void {
  if (field.value !== text) field.value = field.type === 'file' ? '' : text;
}
