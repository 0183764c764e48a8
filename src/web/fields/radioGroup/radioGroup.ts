import { RadioGroup as SharedRadioGroup } from '#kit/fields/radioGroup/radioGroup';

/** Scripts find each radio button by the code of its option. A choice raises no CLICK. */
export class RadioGroup extends SharedRadioGroup {
  protected override inputIdOf(index: number): string {
    return this.pageIds.of(`${this.itemId}_${this.options[index]?.rawKey}`);
  }

  protected override takeChoice(): void {
    this.findLastFocussedField();
    this.syncModelData();
  }
}
