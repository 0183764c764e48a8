import { isBoolean, isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { element } from '#kit/document/element';
import { fieldValue } from '#kit/document/forms/fieldValue';
import { isTypingOutside } from '#kit/document/forms/typingOutside';
import { $ } from '#kit/document/jquery';
import { controlsIn } from '#kit/document/markup/controls';
import { choose, tick } from '../shared/choices';
import { marked } from '../shared/recordMarks';
import { writeText } from '../shared/writeText';

type Control = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;
/** Several elements may share one item id, like the buttons of a radio group. The first one decides their kind. */
export type Found = Element | JQuery | null;

const firstOf = (found: Found): Element | undefined => $(found as HTMLElement)[0];

const hasType = (found: Found, type: string): boolean =>
  firstOf(found)?.getAttribute('type')?.toLowerCase() === type;

/** The values by item id. A list from which the user chooses several has a list of them. */
export type FormModel = Record<string, string | string[]>;

/** Finds the fields that a form's template marks with their item ids, and reads and writes them. */
export class FormFields {
  constructor(private readonly area: HTMLElement) {}

  find(itemId: string): Found {
    const found = this.all(itemId);
    return found.length > 1 ? found : (found[0] ?? null);
  }

  isCheckbox(found: Found): boolean {
    return hasType(found, 'checkbox');
  }

  isRadio(found: Found): boolean {
    return hasType(found, 'radio');
  }

  isSelect(found: Found): boolean {
    return firstOf(found) instanceof HTMLSelectElement;
  }

  /** Returns the values by name, without boxes and buttons that aren't ticked. */
  read(): FormModel {
    const model: FormModel = {};
    for (const control of controlsIn(this.area, marked.input) as Control[]) {
      const isTicked = this.isCheckbox(control) || this.isRadio(control);
      if (isTicked && !(control as HTMLInputElement).checked) continue;
      model[control.getAttribute('ITEM_ID') ?? ''] = fieldValue(control);
    }
    return model;
  }

  write(itemId: string, value: unknown): void {
    const found = this.find(itemId);
    const controls = this.all(itemId).get() as HTMLInputElement[];
    if (this.isSelect(found)) for (const list of controls) choose(list, value);
    else if (this.isCheckbox(found)) for (const box of controls) tick(box, value);
    else if (this.isRadio(found))
      for (const radio of controls) radio.checked = radio.value === String(value);
    else for (const field of controls) writeText(field, String(value ?? ''));
  }

  /** Nothing is selected afterwards, so the form sends no option that the user hasn't seen. */
  offer(itemId: string, labels: string[], values: string[]): void {
    const list = firstOf(this.find(itemId));
    if (!(list instanceof HTMLSelectElement)) return;
    const options = labels.map((label, index) =>
      element('option', { value: values[index] }, htmlDecode(label)),
    );
    list.replaceChildren(...options);
    list.selectedIndex = -1;
  }

  mark(itemId: string, message: string): void {
    this.all(`${itemId}_ERR`).text(htmlDecode(message));
    this.all(itemId).attr('aria-invalid', 'true');
    this.focusUnlessTyping(itemId);
  }

  clear(itemId: string): void {
    this.all(`${itemId}_ERR`).empty();
    this.all(itemId).removeAttr('aria-invalid');
  }

  focus(itemId: string): void {
    this.all(itemId).last().trigger('focus');
  }

  /** The form may have waited for the server, while the user has gone on to another one. */
  focusUnlessTyping(itemId: string): void {
    if (!isTypingOutside(this.area)) this.focus(itemId);
  }

  show(itemId: string, isShown: unknown): void {
    if (!isEmpty(itemId) && isBoolean(isShown)) this.all(itemId).toggle(isShown);
  }

  private all(itemId: string): JQuery {
    return $(controlsIn(this.area, `[ITEM_ID="${CSS.escape(itemId)}"]`));
  }
}
