import { chosenOptions, type Option, translated } from '#forms/values/options/optionList';
import { element } from '../../document/element';
import { $ } from '../../document/jquery';
import { listen } from '../../document/listen';
import type { FieldConfig } from '../base/fieldConfig';
import { ChoiceField } from './choiceField';
import '../../document/controls/tickedOptions';
import './optionGroup.css';

interface GroupConfig extends FieldConfig {
  /** The options stand below each other, and not side by side as far as they fit. */
  ControlGroupVertical?: boolean;
  nativeControlGroup?: boolean;
}

/** The base of the fields that show all their options, as check boxes or radio buttons. */
export abstract class OptionGroup extends ChoiceField {
  declare config: GroupConfig;
  declare protected group: HTMLElement;
  declare protected inputs: HTMLInputElement[];

  /** A single box is the field by itself, and needs no group around it. */
  protected abstract get role(): 'group' | 'radiogroup' | undefined;

  protected get isVertical(): boolean {
    return this.config.ControlGroupVertical === true;
  }

  protected override build(): void {
    this.createGroup();
    listen(this, this.group, 'focusin', () => this.findLastFocussedField());
    listen(this, this.group, 'change', () => this.takeChoice());
    this.showState();
  }

  createGroup(): void {
    const { pageIds, role, config } = this;
    const direction = this.isVertical ? 'Vertical' : 'Horizontal';
    const label = this.createLabel();
    label.id = pageIds.of(`${this.itemId}_label`);
    this.group = element('div', {
      id: pageIds.of(`controlgroup${direction}`),
      class: `vq-options controlgroup${direction}`,
      role,
      'aria-labelledby': role && label.id,
    });
    this.setFormField($(this.group));
    this.listOptions();
    // Radio buttons of one name exclude each other within a form, so each group has a form of its own.
    const box = element('form', { class: 'vq-field__box' }, this.group);
    this.addClass(role === 'group' ? 'jqm-wuxCheckBoxGroup' : 'jqm-wuxRadioGroup');
    // Themes know a group by its item, too.
    if (role) this.addClass(this.itemId);
    if (config.nativeControlGroup) this.addClass('nativeControlGroup');
    this.wrapper.append(label, box);
  }

  /** Business code that empties the group by itself empties the model, too. */
  override removeComboStore(): void {
    super.removeComboStore();
    this.setValue(null, true);
  }

  /** Lists of different lengths don't tell which label belongs to which key. A single box does without a label. */
  protected override firstOptions(config: FieldConfig): Option[] {
    const { addData, rawKeys, rawValues } = config;
    const isWhole = addData?.length || !this.role || rawKeys?.length === rawValues?.length;
    return isWhole ? super.firstOptions(config) : [];
  }

  /** Labels that code gives later may be keys of the item's bundle, too. */
  protected override labelled(options: Option[], { bundleKey }: FieldConfig): Option[] {
    return translated(options, bundleKey);
  }

  /** Returns the options that have an input each. */
  protected get drawnOptions(): Option[] {
    return this.options;
  }

  protected override listOptions(): void {
    const type = this.role === 'radiogroup' ? 'radio' : 'checkbox';
    const boxes = this.drawnOptions.map(({ rawKey, rawValue }, index) => {
      const id = this.inputIdOf(index);
      const marker = { 'wux-type': `formField_${this.itemType}` };
      const input = element('input', { type, id, name: this.itemId, value: rawKey, ...marker });
      return { input, label: element('label', { class: 'vq-option' }, input, rawValue) };
    });
    this.inputs = boxes.map(({ input }) => input);
    this.group.replaceChildren(...boxes.map(({ label }) => label));
  }

  protected inputIdOf(index: number): string {
    return this.pageIds.of(`${this.itemId}_${index}`);
  }

  protected get checkedKeys(): string[] {
    return this.inputs.filter(({ checked }) => checked).map(({ value }) => value);
  }

  /** Ticks exactly what the value holds. */
  protected override showValue(value: unknown): void {
    const chosen = this.chosenIn(value);
    for (const [index, input] of this.inputs.entries()) {
      input.checked = chosen.some((option) => option === this.options[index]);
    }
  }

  protected chosenIn(value: unknown): Option[] {
    return chosenOptions(this.options, value);
  }
}
