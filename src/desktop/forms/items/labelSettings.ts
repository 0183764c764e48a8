import type { ItemConfig } from '#forms/contract/itemConfig';
import { preferences } from '#metadata/preferences/preferences';
import type { LabelSettings } from '../../toolkit/forms/formLayout';

const isWhole = (text: unknown): boolean => /^\d+$/.test(String(text ?? ''));

/** The items get the form's alignment from the framework. Labels stand on top where none is given. */
function labelAlignOf({ labelAlignType }: ItemConfig): LabelSettings['labelAlign'] {
  const align = labelAlignType?.toLowerCase();
  return align === 'left' || align === 'right' ? align : 'top';
}

/** Says how a container's labels stand. Only those at the left can be so many characters wide. */
export function labelSettings(item: ItemConfig): Pick<LabelSettings, 'labelAlign' | 'labelWidth'> {
  const { labelCharCount } = item;
  const labelAlign = labelAlignOf(item);
  const labelWidth =
    labelAlign === 'left' && isWhole(labelCharCount)
      ? Math.trunc(Number(preferences.getLabelCharWidth())) * Number(labelCharCount)
      : Math.trunc(Number(preferences.getDefaultLabelWidth())) || undefined;
  return { labelAlign, labelWidth };
}
