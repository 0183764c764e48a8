import { isArray } from '#core/values/kinds';
import { create, registerType } from '../base/component';
import type { CheckBox, CheckBoxSettings } from './checkBox';
import './checkBox';
import { Field } from './field';
import type { FieldSettings } from './fieldTypes';
import './checkBox.css';

export interface CheckGroupSettings extends FieldSettings {
  items?: CheckBoxSettings[];
  /** The number of columns. Without it, the boxes stand side by side. */
  columns?: number;
}

/** Boxes under one label. The value is the list of the ticked boxes' values. */
export class CheckGroup extends Field {
  declare input: HTMLFieldSetElement;
  declare items: CheckBox[];
  columns?: number;

  constructor(settings?: CheckGroupSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), holdsList: true };
  }

  override initComponent(): void {
    super.initComponent();
    const given: object[] = this.items ?? [];
    this.items = given.map((item) => this.createBox(item)).filter((box) => box !== undefined);
    this.value = undefined;
    this.resetValue = this.getValue();
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element ??= document.createElement('div');
    this.input = document.createElement('fieldset');
    this.input.className = 'vq-check-group';
    this.element.append(this.input);
    if (this.columns) this.input.style.setProperty('--columns', String(this.columns));
    super.onRender(parent, before);
    // Screen readers only accept this attribute on a group of radios.
    this.input.ariaRequired = null;
    for (const box of this.items) box.render(this.input);
  }

  override focus(): void {
    (this.items.find(({ checked }) => checked) ?? this.items[0])?.focus();
  }

  getChecked(): CheckBox[] {
    return this.items.filter(({ checked }) => checked);
  }

  override getValue(): unknown {
    return this.getChecked().map(({ inputValue }) => inputValue);
  }

  /** Ticks exactly the boxes of a list, or of a text such as "A,B". */
  override setValue(value: unknown): this {
    const keys = this.keysIn(value);
    for (const box of this.items) box.setValue(keys.includes(String(box.inputValue)));
    return super.setValue(undefined);
  }

  /** Returns the values of the boxes that a value ticks. */
  protected keysIn(value: unknown): string[] {
    const entries = isArray(value) ? value : String(value ?? '').split(',');
    return entries.map(String);
  }

  protected get boxType(): string {
    return 'checkbox';
  }

  protected override destroyChildren(): void {
    for (const box of this.items) box.destroy();
  }

  private createBox(settings: CheckBoxSettings): CheckBox | undefined {
    const { value, name = this.id } = this;
    const isChosen = () => this.keysIn(value).includes(String(settings.inputValue));
    const state = value === undefined ? {} : { checked: isChosen() };
    const own = { name, ...settings, ...state, boxGroup: this };
    const box = create(own, this.boxType) as CheckBox | undefined;
    box?.on('check', this.onCheck, this);
    return box;
  }

  /** Raises the event as soon as the user has clicked a box. */
  private onCheck(): void {
    this.noteEdit();
    this.isEdited = false;
    this.fireEvent('change', this, this.getChecked());
  }
}

registerType('checkgroup', CheckGroup);
