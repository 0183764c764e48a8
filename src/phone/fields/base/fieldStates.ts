import { isBoolean } from '#core/values/kinds';
import { isTypingOutside } from '#kit/document/forms/typingOutside';
import { isCellShown, showCell } from '../../forms/cells';
import type { FormElements } from './formElements';

/** A state is kept on the field, so it can be set before the drawing and outlasts a redraw. */
export interface FieldStates {
  /** Missing until code enables or disables the field. */
  enabledByCode?: boolean;
  /** Only the boolean true enables. */
  setEnabledField(isEnabled: unknown): void;
  enable(): void;
  disable(): void;
  /** A field that only its item disables is still checked, and does not count here. */
  isDisabled(): boolean;
  /** This and `setVisibleFields` ignore all but booleans. */
  setReadOnly(isReadOnly: unknown): void;
  takesInput(): boolean;
  /**
   * Shows `editableInd` and `readOnly`, after each drawing and each change of them. A class
   * overrides this hook for what is no plain control.
   */
  showState(): void;
  setVisibleFields(isShown: unknown): void;
  show(): void;
  hide(): void;
  isVisible(): boolean;
  focus(): void;
  addClass(className: string): void;
  removeClass(className: string): void;
  getComponent(): JQuery;
  getComponentDOM(): HTMLElement;
}

const controls = 'input, textarea, select, button';

/** Only a control for text knows `readonly`. Any other has to be disabled to take no input. */
const textControls =
  'textarea, input:not([type="checkbox"], [type="radio"], [type="file"], [type="range"])';

/** A form that is not on the page yet gets this many milliseconds to be put there. */
const attachDelay = 100;

function setFlag(control: Element, name: string, isSet: boolean): void {
  if (isSet) control.setAttribute(name, name);
  else control.removeAttribute(name);
}

export const fieldStates: FieldStates & ThisType<FormElements> = {
  setEnabledField(isEnabled) {
    if (isEnabled !== true) this.takeEdit();
    this.enabledByCode = isEnabled === true;
    this.editableInd = this.enabledByCode;
    this.disabled = !this.enabledByCode;
    if (this.formCompRendered) this.showState();
  },
  enable() {
    this.setEnabledField(true);
  },
  disable() {
    this.setEnabledField(false);
  },
  isDisabled() {
    return this.enabledByCode === false;
  },
  setReadOnly(isReadOnly) {
    if (!isBoolean(isReadOnly)) return;
    if (isReadOnly) this.takeEdit();
    this.readOnly = isReadOnly;
    if (this.formCompRendered) this.showState();
  },
  takesInput() {
    return this.editableInd && !this.readOnly;
  },
  showState() {
    if (this.isContainer) return;
    const { cell, editableInd, readOnly } = this;
    for (const control of cell.querySelectorAll(controls)) {
      const takesText = readOnly && control.matches(textControls);
      setFlag(control, 'disabled', !editableInd || (readOnly && !takesText));
      setFlag(control, 'readonly', takesText);
    }
  },

  setVisibleFields(isShown) {
    if (!isBoolean(isShown)) return;
    this.visibleInd = isShown ? 'Y' : 'N';
    showCell(this.cell, isShown);
  },
  show() {
    this.setVisibleFields(true);
  },
  hide() {
    this.setVisibleFields(false);
  },
  isVisible() {
    return isCellShown(this.cell);
  },

  /** A focus that a form asks for as it opens must not scroll the page away from its top. */
  focus() {
    const { isOpening, wrapperPanel } = this.formManager;
    const focus = () => {
      if (isOpening && isTypingOutside(wrapperPanel)) return;
      this.control[0]?.focus({ preventScroll: isOpening });
    };
    this.whenDrawn(() => {
      if (this.cell.isConnected) return focus();
      const timer = setTimeout(focus, attachDelay);
      this.own(() => clearTimeout(timer));
    });
  },

  addClass(className) {
    this.compRef.addClass(className);
  },
  removeClass(className) {
    this.compRef.removeClass(className);
  },
  getComponent() {
    return this.compRef;
  },
  getComponentDOM() {
    return this.cell;
  },
};
