import type { Owner } from '#core/components/lifetime';
import { LOGGER } from '#core/log/logger';
import { VRB } from '#core/texts/resourceBundle';
import { format } from '#core/values/format';
import { isEmpty } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { limitsText, textTypeFault } from '#forms/checks/enteredText';
import { judgedText, mandatoryMessage } from '#forms/checks/judge';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { getBundleKey, getTextFromBundle } from '#workspace/utilities/texts';
import { type FieldConfig, isYes } from './fieldConfig';
import { type MarkedField, marksOf } from './fieldMarks';
import { type TextControl, type TypedField, Typing } from './typing';

/** The operations need this much of a field, also of one from business code. */
export interface OperableField extends MarkedField, Owner {
  config: FieldConfig;
  xtype?: string;
  items?: ArrayLike<unknown>;
  canValidate?: boolean;
  /** Each item in a container has a state of its own. */
  isContainer?: boolean;
  hidden?: boolean;
  disabled?: boolean;
  isReadOnly?: boolean;
  /** Messages name the field by this markup. Without it, they take the text. */
  labelMarkup?: string;
  label?: string;
  /** Replaces the usual message of an empty mandatory field. */
  blankText?: string;
  getValue?(): unknown;
  clearInvalid?(): void;
  /** Called after the field has been shown. */
  afterShow?(): void;
  /** Replaces `lockControls` in a class that shows its lock in a way of its own. */
  showState?(): void;
}

/** Marks what code has hidden. */
export const hiddenClass = 'jqm-display-hide';

/** Returns false when the element or a container around it is hidden. */
export const isOnShow = (element: Element): boolean => !element.closest(`.${hiddenClass}`);
const columnClasses = ['singleColum', 'twoColum', 'threeColum'];

/** The styles win over those of any class that business code has given the field. */
function setShown(field: OperableField, isShown: boolean): void {
  const wrapper = field.getComponentDOM();
  field.hidden = !isShown;
  wrapper.classList.toggle(hiddenClass, !isShown);
  wrapper.style.setProperty('display', isShown ? 'block' : 'none', 'important');
}

/** Lets the user get at the field's controls, or keeps them away. */
export function lockControls(field: OperableField): void {
  if (field.isContainer) return;
  const { disabled = false, isReadOnly = false } = field;
  for (const control of field
    .getComponentDOM()
    .querySelectorAll('input, textarea, select, button')) {
    control.toggleAttribute('disabled', disabled || isReadOnly);
    if (control.matches('input, textarea')) control.toggleAttribute('readonly', isReadOnly);
  }
}

const showState = (field: OperableField) =>
  field.showState ? field.showState() : lockControls(field);

/** Returns the markup by which a message names the field. */
export const nameOf = ({ labelMarkup, label = '' }: OperableField): string =>
  labelMarkup ?? htmlEncode(label);

/** Returns the message of a field that has to be filled, and is not. */
export const blankMessage = (field: OperableField): string =>
  field.blankText ? format(field.blankText, nameOf(field)) : mandatoryMessage(nameOf(field));

/** The thirteen operations that a form calls on its fields, whatever their class. */
export const fieldOperations = {
  showItem() {
    setShown(this, true);
    this.afterShow?.();
  },
  hideItem() {
    setShown(this, false);
  },
  enable() {
    this.disabled = false;
    showState(this);
  },
  disable() {
    this.disabled = true;
    showState(this);
  },
  /** A field that takes input again is not disabled any more, either. */
  setReadOnly(isReadOnly: boolean) {
    this.isReadOnly = isReadOnly === true;
    if (!this.isReadOnly) this.disabled = false;
    showState(this);
  },

  /** Without a message, an empty mandatory field says so, and any other keeps its present message. */
  markInvalid(message = '') {
    if (!this.canValidate) {
      LOGGER.warn(`Mark invalid not applicable for ${this.xtype} field`);
      return;
    }
    const marks = marksOf(this);
    // A check of the form hands the field's own message back.
    if (this.isValid === false && message === marks.message) return;
    const isMissing = isYes(this.config.requiredInd) && judgedText(this.getValue?.()) === '';
    marks.show(message || (isMissing ? blankMessage(this) : marks.message), true);
  },
  clearInvalid() {
    marksOf(this).clear();
  },

  addCustomLayout(columns: number | string) {
    const first = this.items?.[0];
    if (!(first instanceof Element)) return;
    first.classList.remove(...columnClasses);
    const name = columnClasses[Number(columns) - 1];
    if (name) first.classList.add(name);
  },
  /** The elements in a title stay behind its new text. The titles in a container are not its own. */
  setTitle(title: string) {
    if (this.isContainer || isEmpty(title?.trim())) return;
    for (const titleElement of this.getComponentDOM().querySelectorAll('.ui-btn-text')) {
      titleElement.replaceChildren(title, ...titleElement.children);
    }
  },
  /** A class with a value brings its first one back, too. */
  reset() {
    this.clearInvalid?.();
  },

  getDisplayNameKey(item: ItemConfig): string {
    const { plainLbl, displayNmKey } = item;
    if (plainLbl?.trim() || !displayNmKey) return plainLbl ?? '';
    return getTextFromBundle(getBundleKey(item), `LBL_${displayNmKey}`, VRB.getFWBundleKey());
  },

  /** Follows the user into the text of a field, and has it checked when they leave. */
  registerDefaultValidation(field: TypedField): Typing | undefined {
    const control = field.getControl?.();
    return control?.matches('input, textarea')
      ? new Typing(field, control as TextControl)
      : undefined;
  },
  /** Returns nothing for a field whose text may be of any type. */
  validateVType(): boolean | undefined {
    if (!limitsText(this.config)) return undefined;
    const text = String(this.getValue?.() ?? '');
    const fault = text ? textTypeFault(text, this.config) : undefined;
    if (fault !== undefined) marksOf(this).show(fault, false);
    return fault === undefined;
  },
} satisfies Record<string, unknown> & ThisType<OperableField>;

export type FieldOperations = typeof fieldOperations;

/** Adds the operations that a class lacks. One of its own always wins. */
export function addMissing(Field: { prototype: object }, operations: object): void {
  for (const [name, operation] of Object.entries(operations)) {
    if (!(name in Field.prototype)) Object.assign(Field.prototype, { [name]: operation });
  }
}

export function addFieldOperations(Field: { prototype: object }): void {
  addMissing(Field, fieldOperations);
}
