import type { ItemConfig } from '#forms/contract/itemConfig';
import { preferences } from '#metadata/preferences/preferences';

const isWhole = (text: unknown): boolean => /^\d+$/.test(String(text ?? ''));

/** Returns how wide a container's labels are. Only labels beside their fields can be so many characters wide. */
export function labelWidthOf({ labelAlignType, labelCharCount }: ItemConfig): number | undefined {
  const isBeside = labelAlignType?.toLowerCase() === 'left';
  if (!isBeside || !isWhole(labelCharCount)) {
    return Math.trunc(Number(preferences.getDefaultLabelWidth())) || undefined;
  }
  return Math.trunc(Number(preferences.getLabelCharWidth())) * Number(labelCharCount);
}
