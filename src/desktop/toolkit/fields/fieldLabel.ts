import type { FieldSettings } from './fieldTypes';

type LabelSettings = Pick<FieldSettings, 'fieldLabel' | 'labelSeparator' | 'marker'>;

const markers = {
  none: { className: 'non_mandatory', sign: '' },
  required: { className: 'mandatory', sign: '*' },
  // Themes use either class: forms of today have the first, and older ones the second.
  conditional: { className: 'wux-mandatory-fx mandatory_fx', sign: '**' },
};

/** Writes the text of a field's label, and the sign of a field that has to be filled in. */
export function writeLabel(
  label: HTMLElement,
  { fieldLabel = '', labelSeparator = '', marker = 'none' }: LabelSettings,
): void {
  const { className, sign } = markers[marker];
  const mark = document.createElement('span');
  mark.className = className;
  mark.textContent = sign;
  label.replaceChildren(fieldLabel + labelSeparator, mark);
}
