import type { TypedItem } from '#forms/checks/enteredText';
import type { AdditionalData } from '#forms/contract/definition';
import type { ItemConfig } from '#forms/contract/itemConfig';
import type { FormManager } from '#forms/manager/formManager';

/** A field is built from this. The container around it adds the first members to the item's own. */
export interface FieldConfig
  extends ItemConfig,
    Pick<TypedItem, 'allowSpaces' | 'globalRe' | 'invalidText'> {
  fm: FormManager;
  additionalData?: AdditionalData;
  /** The field stands in one row with others, and takes `anchor` as its share of the width. */
  compositeField?: boolean;
  /** "S" for an item that only shows something. */
  eleType?: 'N' | 'S';

  // Business code may lay these over an item.
  allowBlank?: boolean;
  readOnly?: boolean | 'Y' | 'N';
  hideLabelInd?: string;
  customClass?: string;
  customConditionalOPCls?: string;
  /** Replaces a widget panel's class. */
  customctlCls?: string;
}

export const isYes = (flag: unknown): boolean => flag === true || /^\s*y\s*$/i.test(String(flag));
export const isNo = (flag: unknown): boolean => /^\s*n\s*$/i.test(String(flag));

/** Both members hide an item only if it says whether it is visible. */
export const startsHidden = ({
  visibleInd,
  hidden,
}: Pick<FieldConfig, 'visibleInd' | 'hidden'>): boolean =>
  Boolean(visibleInd) && (isNo(visibleInd) || hidden === true);

export const startsReadOnly = ({ readOnlyInd, readOnly }: FieldConfig): boolean =>
  isYes(readOnly ?? readOnlyInd);
