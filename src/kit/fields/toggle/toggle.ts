import { isSwitchedOn } from '#forms/values/options/switches';
import { CheckBox } from '../checkBox/checkBox';

/** Stores true while it is ticked, and false once the tick has gone. */
export class Toggle extends CheckBox {
  override getValue(): boolean {
    return this.checkedKeys.length > 0;
  }

  protected override isOn(value: unknown): boolean {
    return isSwitchedOn(value);
  }
}
