import type { Owner } from '#core/components/lifetime';
import { isEmpty, isNumber } from '#core/values/kinds';
import { VFEC } from '../formEvents';
import type { FormModel } from '../model/formModel';
import type { ValueAddress } from '../model/modelData';
import { rowOf, storedValue, storeValue } from '../rows/fieldAddress';
import { notifyAmounts } from './numbers/linkedCurrency';
import { startValue } from './startValue';

export interface ValuedField extends Pick<Owner, 'hasEnded'> {
  readonly model: FormModel;
  readonly address: ValueAddress;
  /** A reset returns to this. */
  initialValue: unknown;
  updateScreenViewData(): void;
}

/** These steps in the life of a value are a binding's own, or even a field's. What takes no input needs only the first. */
export interface ValueSteps {
  /** Shows a value from the model or from code, in place of whatever stands in the field. */
  showGiven(value: unknown): void;
  /** Says whether the user is changing the value, and the model doesn't have it yet. */
  isBeingEdited?(): boolean;
  /** Returns the message for an entry that must not reach the model. A stored value may break the same rules. */
  refusalOf?(value: unknown): string | undefined;
  /** Asks the form's VALIDATE handler, and judges whatever else this binding judges before it stores an entry. */
  acceptsEntry?(value: unknown): boolean;
  /** Shows what has become of an entry that is about to be stored. The field may still bear the mark of a refusal. */
  showEntry?(value: unknown, isAccepted: boolean, wasRefused: boolean): void;
  /** Marks an entry that stays out of the model. Without a message, the form's handler has refused it. */
  markRefusal?(message?: string): string;
}

/** Bindings go about an entry in different ways. */
export interface EntryRules {
  /** An entry that is not accepted is stored all the same. */
  storesRefused?: boolean;
  /** A text that stands for what the model holds is no change, be that a number or no value at all. */
  keepsNumbers?: boolean;
  /** While a handler of CHANGE runs, another value of the same field raises none. */
  tellsOnce?: boolean;
}

/** The life of a field's value, from the model to the screen and back. It needs no document. */
export class FieldValue {
  /** The message for an entry that stands in the field, and not in the model. The field fails with it. */
  refusal?: string;
  /** The value is the user's own. The rules of typing judge no other, such as one with a sign that nobody could type. */
  isEntered = false;
  /** A handler of this field's CHANGE is running. */
  isStoring = false;

  constructor(
    private readonly field: ValuedField,
    private readonly steps: ValueSteps,
    private readonly rules: EntryRules = {},
  ) {}

  /** An entry stands in the field, and not in the model. */
  get isRefusing(): boolean {
    return !this.field.hasEnded && this.refusal !== undefined;
  }

  get stored(): unknown {
    return storedValue(this.field.model.md, this.field.address);
  }

  /** Returns the value to begin with. The item's own fills a gap in the model, and doesn't mark the form as changed. */
  begin(own: unknown): unknown {
    const { field, stored } = this;
    const { model, address } = field;
    field.initialValue = startValue(stored, own);
    if (isEmpty(stored) && !isEmpty(field.initialValue)) {
      this.storeSilently(field.initialValue);
      notifyAmounts(model, address.itemId);
    }
    return field.initialValue;
  }

  /** Says whether a load that ends now came too late for this field: the user has got there first. */
  get isAheadOfLoad(): boolean {
    const { address, model } = this.field;
    if (!model.arrived) return false;
    const isOpen = this.refusal !== undefined || this.steps.isBeingEdited?.() === true;
    return isOpen || model.arrived.isEntered(address);
  }

  /** Shows a value that code has chosen. The model has it already, or is not to have it. */
  show(value: unknown): void {
    if (this.isAheadOfLoad) return;
    this.refusal = undefined;
    this.isEntered = false;
    this.steps.showGiven(value);
    this.field.updateScreenViewData();
  }

  /** Takes what the user has entered. With true, CHANGE is raised even if it is the old value. */
  enter(value: unknown, tellsAlways?: boolean): void {
    const { field, steps, rules, stored } = this;
    this.isEntered ||= String(value ?? '') !== String(stored ?? '');
    const fault = steps.refusalOf?.(value);
    if (fault !== undefined) {
      this.refuse(fault);
      return;
    }
    const wasRefused = this.refusal !== undefined;
    this.refusal = undefined;
    const isAccepted = steps.acceptsEntry?.(value) ?? true;
    // A handler may have closed the form.
    if (field.hasEnded) return;
    if (!isAccepted && !rules.storesRefused) {
      this.refuse();
      return;
    }
    steps.showEntry?.(value, isAccepted, wasRefused);
    this.store(value, tellsAlways);
  }

  /** Leaves an entry in the field and out of the model, until another value replaces it. */
  refuse(message?: string): void {
    this.refusal = this.steps.markRefusal?.(message);
    this.field.model.entries.noteRefusal(this);
  }

  store(value: unknown, tellsAlways = false): void {
    const { field, rules, isStoring } = this;
    if (field.hasEnded) return;
    this.isStoring = true;
    if (isStoring && rules.tellsOnce) this.storeSilently(value);
    else if (tellsAlways) this.tell(value);
    else if (!this.isAsStored(value)) storeValue(field.model, field.address, value);
    this.isStoring = isStoring;
    if (!field.hasEnded) field.updateScreenViewData();
  }

  /** Writes a value that no handler has to hear of, and that doesn't mark the form as changed. */
  storeSilently(value: unknown): void {
    const { model, address } = this.field;
    model.updateField(address.itemId, value, ...rowOf(address));
  }

  /** Lets the model have what a value from code stands for. */
  follow(value: unknown): void {
    if (this.isOther(value)) this.storeSilently(value);
  }

  /** Brings the first value back. An item that has never had a value stays out of the form's data. */
  reset(tellsAlways?: boolean): void {
    const { initialValue } = this.field;
    const isUnused = isEmpty(initialValue) && isEmpty(this.stored);
    this.show(initialValue);
    if (!isUnused) this.store(initialValue, tellsAlways);
  }

  /** Only another value is written, and marks the form as changed. */
  private tell(value: unknown): void {
    const { model, address } = this.field;
    const [{ itemId }, [index, rowsId]] = [address, rowOf(address)];
    if (this.isOther(value)) model.updateValue(itemId, value, false, index, rowsId);
    else model.raiseEvent(VFEC.CHANGE, VFEC.CHANGE, itemId, value, index, rowsId);
  }

  /** Says whether the model has another value. All empty values are alike. */
  private isOther(value: unknown): boolean {
    const { stored } = this;
    return value !== stored && !(isEmpty(value) && isEmpty(stored));
  }

  private isAsStored(value: unknown): boolean {
    const stored = this.stored ?? '';
    return Boolean(
      this.rules.keepsNumbers && (stored === '' || isNumber(stored)) && value === String(stored),
    );
  }
}
