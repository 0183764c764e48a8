import type { ItemConfig } from '#forms/contract/itemConfig';
import { preferences } from '#metadata/preferences/preferences';
import type { FieldLabelSettings } from '../../toolkit/forms/formLayout';

const isWhole = (text: unknown): boolean => /^\d+$/.test(String(text ?? ''));

/**
 * Returns the side of the labels, by default the top. The framework has given the items the alignment of the form.
 */
function labelAlignOf({ labelAlignType }: ItemConfig): FieldLabelSettings['labelAlign'] {
  const align = labelAlignType?.toLowerCase();
  return align === 'left' || align === 'right' ? align : 'top';
}

/**
 * Returns how a container's labels are aligned. Only labels on the left can have a width, which counts characters.
 */
export function labelSettings(
  item: ItemConfig,
): Pick<FieldLabelSettings, 'labelAlign' | 'labelWidth'> {
  const { labelCharCount } = item;
  const labelAlign = labelAlignOf(item);
  const labelWidth =
    labelAlign === 'left' && isWhole(labelCharCount)
      ? Math.trunc(Number(preferences.getLabelCharWidth())) * Number(labelCharCount)
      : Math.trunc(Number(preferences.getDefaultLabelWidth())) || undefined;
  return { labelAlign, labelWidth };
}
