import { runSafely } from '#core/log/runSafely';
import { registerType } from '../base/component';
import type { CheckGroup } from './checkGroup';
import { Field } from './field';
import type { FieldSettings } from './fieldTypes';
import './checkBox.css';

export interface CheckBoxSettings extends FieldSettings {
  /** The text beside the box. */
  boxLabel?: string;
  /** The value that the ticked box gives its group. */
  inputValue?: unknown;
  checked?: boolean;
  /** Runs with the box as `this`, unless there is a scope. */
  handler?(box: CheckBox, isChecked: boolean): unknown;
  boxGroup?: CheckGroup;
}

/** Says whether a value ticks a box. A box without an `inputValue` is ticked by "on". */
function ticks(value: unknown, inputValue: unknown): boolean {
  const text = String(value ?? '');
  if (value === false || !text) return false;
  if (text === 'true' || text === '1') return true;
  return inputValue === undefined ? text.toLowerCase() === 'on' : text === String(inputValue);
}

export class CheckBox extends Field {
  declare input: HTMLInputElement;
  boxLabel?: string;
  inputValue?: unknown;
  declare checked: boolean;
  handler?: CheckBoxSettings['handler'];
  boxGroup?: CheckGroup;
  private caption?: HTMLElement;

  constructor(settings?: CheckBoxSettings) {
    super(settings);
  }

  override initComponent(): void {
    super.initComponent();
    this.checked = ticks(this.value ?? this.checked, this.inputValue);
    this.value = undefined;
    this.resetValue = this.checked;
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('div');
    this.input = document.createElement('input');
    const caption = document.createElement('span');
    this.caption = caption;
    const { element, input, inputValue } = this;
    input.type = this.inputType;
    input.name = this.getName();
    input.checked = this.checked;
    if (inputValue !== undefined) input.value = String(inputValue);
    caption.textContent = this.boxLabel ?? '';
    const label = document.createElement('label');
    label.className = 'vq-check';
    label.append(input, caption);
    element.append(label);
    super.onRender(parent, before);
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.input, 'click', (event) => {
      if (this.readOnly || this.boxGroup?.readOnly) event.preventDefault();
    });
    this.listen(this.input, 'change', () => this.onCheck());
  }

  override getValue(): unknown {
    return this.checked;
  }

  setBoxLabel(text: string): void {
    this.boxLabel = text;
    if (this.caption) this.caption.textContent = text;
  }

  /** Calls the handler, but fires no "check". */
  override setValue(value: unknown): this {
    if (this.take(value)) this.callHandler();
    return super.setValue(undefined);
  }

  /** Does what a click of the user does. */
  setValueEvent(value: unknown): this {
    if (!this.take(value)) return this;
    this.noteEdit();
    this.fireEvent('check', this, this.checked);
    this.callHandler();
    return this;
  }

  protected get inputType(): string {
    return 'checkbox';
  }

  /** The text beside the box is its name. Without one, that is the label of the box or of its group. */
  protected override getSpokenName(): string | undefined {
    return this.boxLabel ? undefined : super.getSpokenName() || this.boxGroup?.fieldLabel;
  }

  /** Sets the value, and says whether that has changed the box. */
  protected take(value: unknown): boolean {
    const isChecked = ticks(value, this.inputValue);
    const hasChanged = isChecked !== this.checked;
    this.checked = isChecked;
    if (this.input) Object.assign(this.input, { defaultChecked: isChecked, checked: isChecked });
    return hasChanged;
  }

  private onCheck(): void {
    const { input } = this;
    if (input.checked === this.checked) return;
    this.setValueEvent(input.checked);
    // A listener may have removed the tick.
    this.setValue(input.checked);
  }

  private callHandler(): void {
    runSafely(() => this.handler?.call(this.scope ?? this, this, this.checked));
  }
}

registerType('checkbox', CheckBox);
