import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { id } from '#core/values/ids';
import { isArray } from '#core/values/kinds';
import { Component } from '../base/component';
import { giveFocus, leaveFor } from '../masks/mask';
import { writeLabel } from './fieldLabel';
import { FieldMark } from './fieldMark';
import type { FieldSettings, MessagePlace } from './fieldTypes';
import { listenLate } from './lateListeners';
import './field.css';

const textOf = (value: unknown): string => String(value ?? '');

/**
 * The base of all fields. It shows a value and checks it, but knows nothing of the form's model: `setValue` changes
 * the screen only, and "change" reports what the user has changed.
 */
export class Field extends Component {
  /** Where messages show, unless a field says otherwise. */
  static messagePlace: MessagePlace = 'tip';

  declare isFormField: true;
  /** True if the value is a list. */
  holdsList?: boolean;
  value?: unknown;
  readOnly?: boolean;
  tabIndex?: number;
  fieldLabel?: string;
  marker?: FieldSettings['marker'];
  iconCls?: string;
  hideLabel?: boolean;
  labelSeparator?: string;
  labelWidth?: number;
  labelStyle?: string;
  itemCls?: string;
  allowBlank?: boolean;
  blankText?: string;
  invalidText?: string;
  validateOnBlur?: boolean;
  validateOnKey?: boolean;
  messagePlace?: MessagePlace;

  /** The element that takes the focus and shows the field's state. By default it is the field's own. */
  declare input: HTMLElement;
  /** Set by a layout that shows labels. */
  labelElement?: HTMLLabelElement;
  declare hasFocus: boolean;
  /** The value to which `reset` returns. */
  declare resetValue: unknown;
  declare protected mark: FieldMark;
  /** True if the user has changed the value since the last "change". */
  declare protected isEdited: boolean;
  declare private toldValue: unknown;
  declare private focusElements: Element[];

  constructor(settings?: FieldSettings) {
    super(settings);
  }

  protected override derive(_settings: object): object {
    return { isFormField: true, validateOnBlur: true };
  }

  override initComponent(): void {
    super.initComponent();
    this.mark = new FieldMark(this);
    this.resetValue = this.value;
    this.hasFocus = false;
    this.isEdited = false;
    this.focusElements = [];
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element ??= document.createElement('div');
    this.input ??= this.element;
    const { element, input, tabIndex } = this;
    element.classList.add('vq-field');
    element.classList.toggle('vq-marked-beside', this.placeOfMessages !== 'tip');
    input.classList.add('x-form-field');
    input.id = id();
    if (tabIndex !== undefined) input.tabIndex = tabIndex;
    if (this.allowBlank === false) input.ariaRequired = 'true';
    this.writeLabel();
    this.showReadOnly();
    super.onRender(parent, before);
  }

  protected override writeContent(): void {
    if (this.value !== undefined) this.setValue(this.value);
  }

  override afterRender(): void {
    super.afterRender();
    this.resetValue = this.getValue();
    this.toldValue = this.resetValue;
    this.mark.draw();
  }

  /** Most listeners for the user's events are added only when the first such event comes. */
  protected override listenTo(...given: Parameters<Component['listenTo']>): void {
    const [target, event] = given;
    const { element } = this;
    if (!(target instanceof Node && element?.contains(target))) super.listenTo(...given);
    else listenLate(element, event, () => super.listenTo(...given));
  }

  override initEvents(): void {
    super.initEvents();
    const { element } = this;
    this.watchFocus(element);
    this.listen(element, 'keydown', (event) => void this.fireEvent('keydown', this, event));
    this.listen(element, 'keyup', (event) => void this.fireEvent('keyup', this, event));
  }

  override onEnable(): void {
    super.onEnable();
    if ('disabled' in this.input) this.input.disabled = false;
    this.showReadOnly();
  }

  override onDisable(): void {
    super.onDisable();
    // The browser takes the focus away from a disabled control without an event.
    if (this.hasFocus) this.input.blur();
    if ('disabled' in this.input) this.input.disabled = true;
    this.showReadOnly();
  }

  override focus(): void {
    if (this.input) giveFocus(this.input);
  }

  getName(): string {
    return this.name ?? '';
  }

  getValue(): unknown {
    return this.value;
  }

  /** Returns the value as a form sends it, or nothing for a field that it leaves out. */
  getSubmitValue(): unknown {
    return this.getValue();
  }

  /** Sets a value as a server sends it. Fields have this method if their own code uses another format. */
  loadValue?(value: unknown): void;

  setValue(value: unknown): this {
    if (this.input) this.drawValue(value);
    this.keepValue(value);
    return this;
  }

  /** Returns the value as the user sees it. */
  getText(): string {
    return textOf(this.getValue());
  }

  setText(text: string): void {
    this.setValue(text);
  }

  /** The sign of a required field stays. */
  setFieldLabel(text: string): void {
    this.fieldLabel = text;
    if (this.input) this.writeLabel();
  }

  /** Joins the field to the label that a layout has made for it. */
  useLabel(label: HTMLLabelElement): void {
    this.labelElement = label;
    label.htmlFor = this.input.id;
    this.writeLabel();
  }

  setReadOnly(isReadOnly: boolean): void {
    this.readOnly = isReadOnly;
    if (this.input) this.showReadOnly();
  }

  reset(): void {
    this.isEdited = false;
    this.setValue(this.resetValue);
    this.clearInvalid();
  }

  /** Checks the value, and marks the field or removes its mark. A disabled field is valid. */
  validate(): boolean {
    const isValid = this.disabled || this.validateValue(this.getCheckedValue());
    if (isValid) this.clearInvalid();
    else this.mark.isOwn = true;
    return isValid;
  }

  /** Checks the value and leaves the mark as it is. */
  isValid(): boolean {
    return this.disabled || this.mark.hold(() => this.validateValue(this.getCheckedValue()));
  }

  /** Marks the field with the first message about a value. */
  validateValue(value: unknown): boolean {
    const [message] = this.getErrors(value);
    if (message === undefined) return true;
    this.markInvalid(message);
    return false;
  }

  /** Returns the messages about a value. */
  getErrors(value: unknown): string[] {
    return this.allowBlank === false && this.isBlank(value) ? [this.getBlankText()] : [];
  }

  markInvalid(message?: string): void {
    this.mark.set(message || this.getInvalidText());
  }

  clearInvalid(): void {
    this.mark.set('');
  }

  getMessage(): string {
    return this.mark.message;
  }

  get placeOfMessages(): MessagePlace {
    return this.messagePlace ?? Field.messagePlace;
  }

  onFocus(): void {
    this.fireEvent('focus', this);
  }

  /** Runs when the user has left the field. A mark that other code has set stays until the value changes. */
  onBlur(): void {
    const isMarkedByCode = this.getMessage() && !this.mark.isOwn;
    if (this.validateOnBlur && (this.isEdited || !isMarkedByCode)) this.validate();
    this.tellChange();
    this.fireEvent('blur', this);
  }

  /** Counts an element as a part of the field, such as a list that floats. */
  protected watchFocus(element: Element): void {
    this.focusElements.push(element);
    this.listen(element, 'focusin', () => {
      if (this.hasFocus) return;
      this.hasFocus = true;
      this.onFocus();
    });
    this.listen(element, 'focusout', ({ relatedTarget }: FocusEvent) => {
      if (this.isDestroyed || this.holds(relatedTarget as Node | null)) return;
      this.hasFocus = false;
      leaveFor(relatedTarget, () => this.onBlur());
    });
  }

  protected holds(node: Node | null): boolean {
    return node !== null && this.focusElements.some((element) => element.contains(node));
  }

  /** Says whether the user can change the value now. */
  takesInput(): boolean {
    return !this.disabled && !this.readOnly;
  }

  /** Runs when the user has changed the value. The mark goes as soon as its reason has gone. */
  protected noteEdit(): void {
    this.isEdited = true;
    if (this.validateOnKey || this.getMessage()) this.validate();
  }

  /** Runs a function that changes the value for the user, such as after a choice in a list. */
  protected takeEdit(edit: () => void): void {
    this.isEdited = true;
    edit();
    this.noteEdit();
  }

  /** Fires "change" if the value differs from the one of the last "change". */
  protected tellChange(): void {
    if (!this.isEdited) return;
    this.isEdited = false;
    const value = this.getValue();
    const old = this.toldValue;
    this.toldValue = value;
    if (textOf(value) !== textOf(old)) this.fireEvent('change', this, value, old);
  }

  /** Writes a value into the element that shows it. */
  protected drawValue(_value: unknown): void {}

  /** Keeps a value that the element shows already. */
  protected keepValue(value: unknown): void {
    this.value = value;
    if (this.rendered && !this.isEdited) this.toldValue = this.getValue();
  }

  /** Returns the value for the checks. */
  protected getCheckedValue(): unknown {
    return this.getValue();
  }

  protected isBlank(value: unknown): boolean {
    return isArray(value) ? value.length === 0 : textOf(value).trim() === '';
  }

  protected getBlankText(): string {
    const text = frameworkText('ERR_MANDATORY', '{0} is required.');
    return (
      this.blankText ??
      format(text, this.fieldLabel || frameworkText('LBL_THIS_FIELD', 'This field'))
    );
  }

  protected getInvalidText(): string {
    return this.invalidText ?? frameworkText('ERR_INVALID_FIELD', 'Enter a valid value.');
  }

  /** Returns the name that screen readers say where no layout shows the label. */
  protected getSpokenName(): string | undefined {
    return this.fieldLabel;
  }

  /** Shows whether the user can change the value. This also runs when the field is disabled. */
  protected showReadOnly(): void {
    this.input.ariaReadOnly = this.readOnly ? 'true' : null;
  }

  private writeLabel(): void {
    this.input.ariaLabel = this.getSpokenName() || null;
    if (this.labelElement) writeLabel(this.labelElement, this);
  }
}
