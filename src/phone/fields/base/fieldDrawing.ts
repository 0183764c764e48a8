import { Lifetime } from '#core/components/lifetime';
import { options } from '#core/options';
import { $ } from '#kit/document/jquery';
import { controlsIn } from '#kit/document/markup/controls';
import type { FormElements } from './formElements';

/** Takes a field from its template to the screen, the first time and whenever it is drawn anew. */
export class FieldDrawing {
  /** Ends when the field is drawn anew, and with the field. */
  current = new Lifetime();
  private isFirst = true;
  private hadFocus = false;

  constructor(private readonly field: FormElements) {
    field.own(() => this.current.end());
  }

  /** A template that is at hand draws at once, so that the form is whole when it is attached. */
  start(): void {
    const { field } = this;
    this.hadFocus = field.cell.contains(document.activeElement);
    this.current.end();
    this.current = new Lifetime();
    field.formCompRendered = false;
    if (field.isContainer) {
      field.postTemplateTask();
      return;
    }
    const layer = field.getLibLayer();
    const template = layer.getCompiledTemplate();
    if (template) field.applyTemplate(template(field));
    else layer.getTemplate(this.current.whileAlive((markup) => field.applyTemplate(markup)));
  }

  /** The markup is parsed outside the form, where the browser would drop a `form` element in it. */
  place(markup: string): void {
    const { field } = this;
    const { cell } = field;
    if (cell.firstChild) $(cell).empty();
    // A new form's cells are filled before they are put into it, which saves moving their elements.
    const holder = cell.closest('form') ? document.createElement('div') : cell;
    holder.innerHTML = markup;
    if (holder !== cell) cell.append(...holder.childNodes);
    // The browser keeps a parsed selector, but not one for each item id.
    const named = controlsIn(cell, '[name]');
    field.control = $(named.filter((element) => element.getAttribute('name') === field.itemId));
  }

  finish(): void {
    const { field, isFirst } = this;
    this.isFirst = false;
    field.formCompRendered = true;
    field.generateFieldSpecificEvents();
    field.afterTemplateLoad();
    if (isFirst) field.setIntialValue();
    else field.values.showAgain();
    if (field.labelTitle) field.appendLabelTitle();
    field.showState();
    if (field.helpInd) field.showHelpInd();
    if (this.hadFocus) field.control[0]?.focus({ preventScroll: true });
  }

  limitTyping(): void {
    const { maxLength, validateonkeypress, control } = this.field;
    const limit = Number.parseInt(String(maxLength), 10);
    if ((validateonkeypress || options.form.validateonkeypress) === true && limit > 0) {
      control.filter('input, textarea').attr('maxlength', limit);
    }
  }
}
