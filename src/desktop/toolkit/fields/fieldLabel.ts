import { createPicture } from '../base/picture';
import type { FieldSettings } from './fieldTypes';

type LabelSettings = Pick<FieldSettings, 'fieldLabel' | 'labelSeparator' | 'marker' | 'iconCls'>;

const markers = {
  none: { className: 'non_mandatory', sign: '' },
  required: { className: 'mandatory', sign: '*' },
  // Themes use either class: forms of today have the first, and older ones the second.
  conditional: { className: 'wux-mandatory-fx mandatory_fx', sign: '**' },
};

/** Writes the icon and the text of a field's label, and the sign of a field that has to be filled in. */
export function writeLabel(
  label: HTMLElement,
  { fieldLabel = '', labelSeparator = '', marker = 'none', iconCls }: LabelSettings,
): void {
  const { className, sign } = markers[marker];
  const mark = document.createElement('span');
  mark.className = className;
  mark.textContent = sign;
  label.replaceChildren(fieldLabel + labelSeparator, mark);
  if (iconCls) label.prepend(createPicture(iconCls));
}
