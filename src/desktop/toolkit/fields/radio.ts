import { isBoolean, isEmpty } from '#core/values/kinds';
import { registerType } from '../base/component';
import { CheckBox } from './checkBox';

/** A radio. Of those in a group, or of one name in a form, only one is chosen. */
export class Radio extends CheckBox {
  protected override get inputType(): string {
    return 'radio';
  }

  protected override take(value: unknown): boolean {
    const hasChanged = super.take(value);
    if (hasChanged && this.checked) for (const other of this.getOthers()) other.setValue(false);
    if (!this.checked) this.passOn(value);
    return hasChanged;
  }

  /** Code finds only the first radio of a name, and may give it the value of another one. */
  private passOn(value: unknown): void {
    const isChoice = !isBoolean(value) && !isEmpty(value);
    const isMeant = ({ inputValue }: Radio) => String(inputValue) === String(value);
    if (isChoice) this.getOthers().find(isMeant)?.setValue(true);
  }

  private getOthers(): Radio[] {
    const { boxGroup, owner } = this;
    // The browser groups radios by name, in whichever panels of the form they stand.
    const form = this.getName() ? this.findOwner('formpanel') : undefined;
    const members =
      boxGroup?.items ?? form?.findBy((one) => one instanceof Radio) ?? owner?.items ?? [];
    return members.filter(
      (other): other is Radio =>
        other instanceof Radio && other !== this && other.getName() === this.getName(),
    );
  }
}

registerType('radio', Radio);
