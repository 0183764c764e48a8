import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { isSuccess } from '../../common/requests/responseCode';
import { askIncident, type IncidentResult } from '../requests/askIncident';

/** How a form loads the order or the bid that an incident is about. */
export interface Subject {
  /** The field for the subject's number. */
  itemId: string;
  action: 'GET_ORDER_DETAILS' | 'GET_BID_DETAILS';
  /** Clears the form's fields that belong to an earlier number. */
  clear(form: FormManager): void;
  show(form: FormManager, answer: IncidentResult): void;
  /** Marks a number that the server does not know. The checks of the fields remove such marks. */
  markUnknown?(form: FormManager): void;
}

interface LookUp {
  number: string;
  ended: Promise<void>;
  isFound?: boolean;
}

/** Loads the subject whenever the number in a form changes. */
class SubjectLookUp {
  private latest?: LookUp;

  constructor(
    private readonly form: FormManager,
    private readonly subject: Subject,
  ) {
    form.registerHandler(VFEC.CHANGE, subject.itemId, () => void this.settle());
    form.registerHandler(VFEC.POST_VALIDATE, () => this.judge());
  }

  /** Resolves when the subject of the number has been looked up. A failed request is sent again. */
  async settle(): Promise<void> {
    const number = this.shownNumber;
    if (this.latest?.number !== number) {
      const lookUp: LookUp = { number, ended: Promise.resolve() };
      this.latest = lookUp;
      this.subject.clear(this.form);
      if (number) lookUp.ended = this.ask(lookUp);
    }
    await this.latest?.ended;
  }

  get sentFields(): ModelData {
    return { [this.subject.itemId]: this.shownNumber };
  }

  private get shownNumber(): string {
    return String(this.form.model.getValue(this.subject.itemId) ?? '').trim();
  }

  /** Returns whether the user is typing another number. The form only takes it when they leave the field. */
  private isBeingReplaced(number: string): boolean {
    const cell = this.form.findField(this.subject.itemId)?.getComponentDOM?.();
    const { activeElement: input } = document;
    if (!(cell instanceof HTMLElement && input instanceof HTMLInputElement)) return false;
    return cell.contains(input) && input.value.trim() !== number;
  }

  private async ask(lookUp: LookUp): Promise<void> {
    const { form, subject } = this;
    const answer = await askIncident(subject.action, { [subject.itemId]: lookUp.number });
    if (form.hasEnded || this.latest !== lookUp) return;
    // What an answer says about the earlier number must not clear the one that the user is typing.
    if (!answer || this.isBeingReplaced(lookUp.number)) {
      this.latest = undefined;
      return;
    }
    lookUp.isFound = isSuccess(answer);
    subject.show(form, answer);
    // If the form has cleared the number, the same number can be tried again.
    if (this.shownNumber !== lookUp.number) this.latest = undefined;
  }

  /** Returns false for an unknown number. Otherwise the fields' own checks decide. */
  private judge(): false | undefined {
    const { form, subject, latest, shownNumber } = this;
    const isCurrent = latest?.number === shownNumber;
    if (isCurrent && latest.isFound) return undefined;
    if (isCurrent && latest.isFound === false) subject.markUnknown?.(form);
    return false;
  }
}

const lookUps = new WeakMap<FormManager, SubjectLookUp>();

/** Keeps a form in step with the subject of its number. The form is only valid if the subject exists. */
export function followSubject(form: FormManager, subject: Subject): void {
  lookUps.set(form, new SubjectLookUp(form, subject));
}

/** Resolves when the form is ready to be checked. */
export const settleSubject = async (form: FormManager): Promise<void> =>
  lookUps.get(form)?.settle();

/** Returns the number as it was looked up, without the spaces that a copied text may have. */
export const subjectFields = (form: FormManager): ModelData => lookUps.get(form)?.sentFields ?? {};
