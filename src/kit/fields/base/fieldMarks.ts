import type { Owner } from '#core/components/lifetime';
import { element } from '../../document/element';
import { PageIds } from '../../document/elements/pageIds';
import { $ } from '../../document/jquery';
import { cleanMarkup } from '../../document/markup/cleanMarkup';

/** The marks need this much of a field. */
export interface MarkedField extends Owner {
  itemId: string;
  isValid?: boolean;
  /** Holds the message. It is made for the first one, and stays for the next. */
  validationHolder?: HTMLElement;
  /** What `getValidationField` returns bears this class while the field is not valid. */
  invalidClass?: string;
  getComponentDOM(): HTMLElement;
  getValidationField?(): Element | JQuery | undefined;
  /** Returns the element that a screen reader announces as the field. */
  getControl?(): Element | undefined;
}

/** Bubbles from a field that is marked, so that a container around it can open. */
export const fieldInvalid = 'fieldinvalid';

/** Draws the message of a field that is not valid, and knows who has set it. */
export class FieldMarks {
  message = '';
  /** Such a mark holds until code takes it away, or the field gets another value. */
  isByCode = false;
  private readonly ids: PageIds;

  constructor(private readonly field: MarkedField) {
    this.ids = new PageIds(field);
  }

  show(message: string, isByCode: boolean): void {
    const { field } = this;
    this.message = message;
    this.isByCode = isByCode;
    field.isValid = false;
    this.validationField.addClass(this.className);
    field.validationHolder ??= this.createHolder();
    field.validationHolder.innerHTML = cleanMarkup(message);
    const control = field.getControl?.();
    control?.setAttribute('aria-invalid', 'true');
    control?.setAttribute('aria-describedby', field.validationHolder.id);
    field.getComponentDOM().dispatchEvent(new Event(fieldInvalid, { bubbles: true }));
  }

  clear(): void {
    const { field } = this;
    const wasShown = field.isValid === false;
    field.isValid = true;
    if (!wasShown) return;
    this.message = '';
    this.isByCode = false;
    this.validationField.removeClass(this.className);
    field.validationHolder?.replaceChildren();
    const control = field.getControl?.();
    control?.removeAttribute('aria-invalid');
    control?.removeAttribute('aria-describedby');
  }

  private get validationField(): JQuery {
    return $((this.field.getValidationField?.() ?? []) as HTMLElement);
  }

  private get className(): string {
    return this.field.invalidClass ?? 'wux-form-bg';
  }

  private createHolder(): HTMLElement {
    const id = this.ids.of(`${this.field.itemId}_error`);
    const holder = element('span', { id, class: 'mandatoryAction vq-error__mandatory' });
    this.field.getComponentDOM().append(holder);
    return holder;
  }
}

const marks = new WeakMap<MarkedField, FieldMarks>();

/** A class of business code has no member for its marks, so they are kept here. */
export function marksOf(field: MarkedField): FieldMarks {
  const known = marks.get(field) ?? new FieldMarks(field);
  marks.set(field, known);
  return known;
}
