import { VFEC } from '#forms/formEvents';
import { OptionGroup } from '../choice/optionGroup';

/** Shows all its options, and stores the key of the one that is chosen. */
export class RadioGroup extends OptionGroup {
  protected override get role() {
    return 'radiogroup' as const;
  }

  override getValue(): string {
    return this.checkedKeys[0] ?? '';
  }

  protected override takeChoice(): void {
    this.findLastFocussedField();
    this.raiseFormEvent(VFEC.CLICK);
    if (!this.hasEnded) this.syncModelData();
  }
}
