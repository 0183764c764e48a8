import { fitsMask, matches } from '#core/registries/validationTypes';
import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { registerType } from '../base/component';
import { Field } from './field';
import type { FieldSettings } from './fieldTypes';
import { addTrigger, listenToTrigger, showTriggerState, type TriggerSettings } from './trigger';
import { validationTypes } from './validationTypes';

export interface TextFieldSettings extends FieldSettings, TriggerSettings {
  /** By default "text". Another one is "password". */
  inputType?: string;
  /** A hint in the empty field, which is never its value. */
  emptyText?: string;
  minLength?: number;
  minLengthText?: string;
  /** The user can type a longer text, which is then marked. */
  maxLength?: number;
  maxLengthText?: string;
  /** Typed characters that don't match are dropped. A pasted text is checked later. */
  maskRe?: RegExp;
  selectOnFocus?: boolean;
  /**
   * Returns true, or a message about a wrong value. With false, `invalidText` is the message. Fields of forms also say
   * whether the user has finished the value.
   */
  validator?(value: string, isComplete?: boolean): boolean | string;
  /** The name of an entry of `validationTypes`. */
  vtype?: string;
  vtypeText?: string;
  /** The pattern that the whole value must match. */
  pattern?: RegExp;
  patternText?: string;
}

/** A field for a text. One with `onTriggerClick` also has a trigger, a button that opens a choice of values. */
export class TextField extends Field {
  declare input: HTMLInputElement | HTMLTextAreaElement;
  inputType?: string;
  emptyText?: string;
  minLength?: number;
  minLengthText?: string;
  maxLength?: number;
  maxLengthText?: string;
  maskRe?: RegExp;
  selectOnFocus?: boolean;
  vtype?: string;
  vtypeText?: string;
  pattern?: RegExp;
  patternText?: string;
  editable?: boolean;
  hideTrigger?: boolean;
  triggerIcon?: string;
  declare trigger: HTMLButtonElement;

  constructor(settings?: TextFieldSettings) {
    super(settings);
  }

  validator?(...given: Parameters<NonNullable<TextFieldSettings['validator']>>): boolean | string;

  /** Runs when the user has pressed the trigger. */
  onTriggerClick?(event: Event): void;

  /** Runs when the user leaves a field with a trigger, before the value is checked. */
  protected triggerBlur?(): void;

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('div');
    this.input = this.createInput();
    this.input.name = this.getName();
    this.input.placeholder = this.emptyText ?? '';
    this.element.append(this.input);
    if (this.onTriggerClick) addTrigger(this);
    super.onRender(parent, before);
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.input, 'beforeinput', (event: InputEvent) => {
      if (event.inputType === 'insertText' && !this.takesKey(event.data ?? '')) {
        event.preventDefault();
      }
    });
    this.listen(this.input, 'input', (event: InputEvent) => this.onInput(event));
    if (this.trigger) listenToTrigger(this);
  }

  override focus(): void {
    super.focus();
    this.input?.select();
  }

  override onFocus(): void {
    if (this.selectOnFocus) this.input.select();
    super.onFocus();
  }

  override onBlur(): void {
    this.triggerBlur?.();
    super.onBlur();
  }

  override getValue(): unknown {
    return this.getText();
  }

  override getText(): string {
    return this.input?.value ?? this.writeValue(this.value);
  }

  /** Shows a text unchanged, even if no value has it. */
  override setText(text: string): void {
    if (this.input) this.input.value = text;
    this.keepValue(text);
  }

  override getErrors(value: unknown): string[] {
    const text = String(value ?? '');
    const verdict = this.validator?.(text) ?? true;
    if (verdict !== true) return [verdict || this.getInvalidText()];
    if (this.isBlank(text)) return super.getErrors(text);
    return [
      ...this.getLengthErrors(text),
      ...this.getTypeErrors(text),
      ...(this.pattern && !matches(text, this.pattern)
        ? [this.patternText ?? this.getInvalidText()]
        : []),
    ];
  }

  /** Says whether a character can be typed. */
  protected takesKey(typed: string): boolean {
    return !this.maskRe || fitsMask(typed, this.maskRe);
  }

  /** Runs when the user has typed. */
  protected onInput(_event?: InputEvent): void {
    this.value = this.input.value;
    this.noteEdit();
  }

  protected override drawValue(value: unknown): void {
    const text = this.writeValue(value);
    // Comparing texts takes the browser less time than writing one.
    if (this.input.value !== text) this.input.value = text;
  }

  /** Returns the text for a value. */
  protected writeValue(value: unknown): string {
    return String(value ?? '');
  }

  protected createInput(): HTMLInputElement | HTMLTextAreaElement {
    const input = document.createElement('input');
    input.type = this.inputType ?? 'text';
    input.className = 'x-form-text';
    // With "off", the browser would still fill in the password with which the user signs on.
    input.autocomplete = this.inputType === 'password' ? 'new-password' : 'off';
    return input;
  }

  protected override getCheckedValue(): unknown {
    return this.getText();
  }

  protected override showReadOnly(): void {
    if (this.trigger) showTriggerState(this);
    else this.input.readOnly = Boolean(this.readOnly);
  }

  private getTypeErrors(text: string): string[] {
    const type = validationTypes[this.vtype ?? ''];
    return !type || type.test(text, this) ? [] : [this.vtypeText ?? type.text];
  }

  private getLengthErrors({ length }: string): string[] {
    // A script may pass null where it has no limit.
    const minLength = this.minLength ?? 0;
    const maxLength = this.maxLength ?? Number.POSITIVE_INFINITY;
    if (length < minLength) {
      const text = frameworkText('ERR_MINLENGTH_EXCEED', '{0}: at least {1}');
      return [this.minLengthText ?? format(text, this.fieldLabel, minLength)];
    }
    if (length <= maxLength) return [];
    const text = frameworkText('ERR_MAXLENGTH_EXCEED', '{0}: at most {1}');
    return [this.maxLengthText ?? format(text, this.fieldLabel, maxLength)];
  }
}

registerType('textfield', TextField);
