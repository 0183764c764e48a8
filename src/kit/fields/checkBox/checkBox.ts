import type { Option } from '#forms/values/options/optionList';
import { isTicked, tickedValue } from '#forms/values/options/switches';
import { OptionGroup } from '../choice/optionGroup';

/** Stores the key of its only option while it is ticked, and no value otherwise. */
export class CheckBox extends OptionGroup {
  protected override get role() {
    return undefined;
  }

  protected override get isVertical(): boolean {
    return true;
  }

  override getControl(): HTMLElement | undefined {
    return this.inputs[0];
  }

  override getValue(): unknown {
    return this.checkedKeys[0];
  }

  /** An item without options has a box, too, but not once code has taken its option away. */
  protected override get drawnOptions(): Option[] {
    const { options, addData } = this;
    const isFromCode = addData === options;
    if (isFromCode && options.length === 0) return [];
    return [{ rawKey: tickedValue(options), rawValue: options[0]?.rawValue ?? '' }];
  }

  /** The same class serves in view mode, in which no code can free it. */
  override showState(): void {
    this.isReadOnly ||= this.mode === 'view';
    super.showState();
  }

  /** The item's label names the only box, as well as the text beside it. */
  protected override inputIdOf(): string {
    return this.pageIds.of(`${this.itemId}_field`);
  }

  protected override showValue(value: unknown): void {
    for (const input of this.inputs) input.checked = this.isOn(value);
  }

  protected override isBlank(value: unknown): boolean {
    return !this.isOn(value);
  }

  protected isOn(value: unknown): boolean {
    return isTicked(this.options, value);
  }
}
