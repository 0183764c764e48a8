import { registerType } from '../../../../toolkit/base/component';
import type { Field } from '../../../../toolkit/fields/field';
import '../../../../toolkit/forms/formLayout';
import { Menu } from '../../../../toolkit/menu/menu';
import type { MenuSettings } from '../../../../toolkit/menu/menuTypes';
import './fieldMenu.css';

/**
 * A menu with labelled fields, which handle their own keys. Events: "fieldinput" (field), and "fieldenter" (field)
 * when the user presses Enter in a field with a valid value.
 */
export class FieldMenu extends Menu {
  protected override derive(settings: MenuSettings): object {
    return { ...super.derive(settings), keys: false, layout: 'form', cls: 'vq-field-menu' };
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.element, 'input', ({ target }) => {
      const field = this.fieldOf(target);
      if (field) this.fireEvent('fieldinput', field);
    });
    // The key that has opened the menu is released here, so the event of the release doesn't count.
    this.listen(this.element, 'keydown', (event) => {
      const field = event.key === 'Enter' && !event.isComposing && this.fieldOf(event.target);
      if (!field) return;
      event.preventDefault();
      event.stopPropagation();
      if (field.validate()) this.fireEvent('fieldenter', field);
    });
  }

  /**
   * Returns the field whose text was edited. An element that a field has opened, such as a date picker, doesn't
   * count.
   */
  private fieldOf(target: EventTarget | null): Field | undefined {
    return (this.items as unknown as Field[]).find(({ input }) => input && input === target);
  }
}

registerType('fieldmenu', FieldMenu);
