import { everyTap } from '#kit/document/gestures/repeatedTap';
import './toggle.css';
import './vq-toggle.vqtpl';
import { isEmpty } from '#core/values/kinds';
import { type CheckRules, judge, type Verdict } from '#forms/checks/judge';
import { isSwitchedOn } from '#forms/values/options/switches';
import { listen } from '#kit/document/listen';
import { FormElements } from '../base/formElements';
import { registerField } from '../base/registerField';

const switchHook = '[data-item-id="floating-container-switch"]';
const knobHook = '[data-item-id="vq-toggle-comp"]';

/** Stores true while it is switched on, and false once it has been switched off. */
export class Toggle extends FormElements {
  /** The item must say that it is not read-only. Otherwise the switch waits for code to free it. */
  declare private isFree: boolean;

  override massageFieldSpecificMD(): void {
    this.isFree = this.readOnlyInd === 'N';
  }

  override generateFieldSpecificEvents(): void {
    this.setFieldValue(false);
    listen(
      this.drawing,
      this.compRef.find(switchHook),
      'click',
      everyTap(() => this.clickHandler()),
    );
    listen(this.drawing, this.control, 'change', () => this.updateValue(this.getFieldValue()));
  }

  clickHandler(): void {
    if (this.takesInput()) this.updateValue(!this.getFieldValue());
  }

  override getFieldValue(): boolean {
    return this.control.prop('checked') === true;
  }

  override setFieldValue(value: unknown): void {
    const isOn = isSwitchedOn(value);
    this.control.prop('checked', isOn);
    this.compRef.find(switchHook).toggleClass('floating-container-switch-checked', isOn);
    this.compRef
      .find(knobHook)
      .toggleClass('vq-toggle-comp-on', isOn)
      .toggleClass('vq-toggle-comp-off', !isOn);
  }

  override getScreenViewData(): boolean {
    return isSwitchedOn(this.value);
  }

  /** A switch that is off counts as empty. */
  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judge(isSwitchedOn(value), rules);
  }

  /** A reset switches it off when there was no first value. */
  override setIntialValue(): void {
    super.setIntialValue();
    if (isEmpty(this.initialValue)) this.initialValue = false;
    this.updateScreenViewData();
  }

  override setEnabledField(isEnabled: unknown): void {
    this.isFree ||= isEnabled === true;
    super.setEnabledField(isEnabled);
  }

  override setReadOnly(isReadOnly: unknown): void {
    this.isFree ||= isReadOnly !== true;
    super.setReadOnly(isReadOnly === true);
  }

  /** The same class serves in view mode. */
  override takesInput(): boolean {
    return super.takesInput() && this.isFree && this.mode !== 'view';
  }

  override showState(): void {
    this.control.prop('disabled', !this.takesInput());
    this.compRef
      .find(switchHook)
      .toggleClass('vq-toggle_disable floating-container-switch-container', !this.editableInd);
  }
}

registerField('vq.lib.toggle', Toggle, ['vq-toggle']);
