/*
 * Checks that a field class written outside the library works like a built-in one. Rating defines
 * only a few members, and the component registry supplies the rest once beforeAll has registered
 * it for its type. Forms opened with WIDGET_CAROUSEL items then create it, and the tests follow
 * its checks, its events and its values in rows. The last test goes the other way and builds a
 * library field by hand that is not among the form's items.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Component } from '#core/components/component';
import { VFCR } from '#forms/formComponentRegistry';
import { VFEC } from '#forms/formEvents';
import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import type { FieldConfig } from '#kit/fields/base/fieldConfig';
import type { FieldOperations } from '#kit/fields/base/fieldOperations';
import { TextField } from '#kit/fields/text/textField';
import { form, group, item, mandatory, rows } from '#server/builders/forms';
import { newFormId } from '../suites/forms/stage';
import { openItems } from './openItems';

/** The members that the registry adds. */
interface Added extends FieldOperations {
  /**
   * These two work as a pair: the input that is set here is the one that getFormField returns, so
   * it must be set before a value is read.
   */
  setFormField(field: JQuery): void;
  getFormField(): JQuery;
}

/** A field class with only the members that a script writes. */
class Rating extends Component {
  /**
   * With declare, the class emits no fields of its own. Real ones would wipe what initialize
   * assigns if the base constructor calls it.
   */
  declare config: FieldConfig;
  declare itemId: string;

  override initialize(config: FieldConfig): void {
    const { itemId = '', fm } = config;
    // Stars are taken out of the display name, so the label is the plain name.
    const label = this.added.getDisplayNameKey(config).replaceAll('*', '');
    Object.assign(this, { config, itemId, label, formManager: fm });
    Object.assign(this, { isFormField: true, canValidate: true });
    const input = element('input', { id: `${itemId}_field`, name: itemId });
    this.added.setFormField($(input as HTMLElement));
    // This element becomes items[0], which getComponentDOM returns.
    this.addItem(element('div', { id: itemId, 'data-item-id': itemId }, input));
    this.added.registerDefaultValidation(this as never);
  }

  private get added(): Added {
    // The registry adds these members at run time, so the compiler knows of them only through this
    // cast.
    return this as unknown as Added;
  }

  getComponentDOM(): unknown {
    return this.items[0];
  }

  getValidationField(): unknown {
    // The parent is the element that carries the item's id, and the mark of a failed check appears
    // on it.
    return this.added.getFormField().parent();
  }

  getValue(): unknown {
    return this.added.getFormField().val();
  }

  syncModelData(): void {
    // The index is read from the config at each call. A copy made in initialize would point to the
    // wrong row once an earlier row is removed.
    const { fm, index, multiFormId } = this.config;
    fm.model.updateValue(this.itemId, this.getValue(), false, index, multiFormId);
  }
}

// This must run before a form opens, since the form needs the class to create its items.
beforeAll(() => {
  // The binding has no class for this type.
  VFCR.registerFormCmp({ COMP_TYPE: 'varnel-widgetcarousel' } as never, Rating as never);
});

test('a field class from a script is checked, marked, locked and hidden as any other', async () => {
  const { manager, view, control, modelData } = await openItems([
    mandatory('STARS', 'WIDGET_CAROUSEL', { plainLbl: 'Stars <b>', maxLength: '1' }),
  ]);
  const message = () => view.querySelector('.vq-error__mandatory')?.textContent;
  expect(manager.isFormValid()).toBe(false);
  // The tag appears literally in the text, so the label was not parsed as markup.
  expect(message()).toContain('Stars <b>');
  expect(view.querySelector('#STARS')?.classList).toContain('wux-form-bg');

  // An empty mandatory field does not count while it is disabled or hidden. Each round switches it
  // back on, so the next starts with a field that counts. The methods are taken off the manager,
  // hence the call with it as this.
  for (const setState of [manager.setEnabledFields, manager.setVisibleFields]) {
    setState.call(manager, ['STARS'], false);
    expect(manager.isFormValid()).toBe(true);
    setState.call(manager, ['STARS'], true);
  }
  const changed = vi.fn();
  manager.registerHandler(VFEC.CHANGE, 'STARS', changed);
  await userEvent.fill(control('STARS'), '12');
  await userEvent.tab();
  // Filling and leaving the field fires one change. The value 12 exceeds the limit of 1 and makes
  // the form invalid, yet it is stored.
  expect([changed.mock.calls.length, modelData.STARS]).toEqual([1, '12']);
  expect(manager.isFormValid()).toBe(false);
  await userEvent.fill(control('STARS'), '5');
  await userEvent.tab();
  // The message is an empty string, not undefined: its element stays and is only emptied.
  expect([manager.isFormValid(), message()]).toEqual([true, '']);
});

test('a field class from a script stores its value in its own row, also once an earlier one is gone', async () => {
  const row = form(newFormId(), [group('BOX', 'FIELD-SET', [item('STARS', 'WIDGET_CAROUSEL')])]);
  const data = { [row.id]: { STARS: ['1', '2', '3'] } };
  const { manager, control } = await openItems([rows(row, 3)], data, { forms: [row] });
  manager.removeAt(0, row.id);
  await userEvent.fill(control('STARS', 0), '5');
  await userEvent.tab();
  // Removing the first of 1, 2, 3 leaves 2 and 3. The field that now stands first overwrites the
  // 2.
  expect(data[row.id]).toEqual({ STARS: ['5', '3'] });
});

test('a script builds a field with the form alone', async () => {
  const { manager, modelData } = await openItems([item('NAME', 'TEXT')], { CITY: 'Pune' });
  const field = new TextField({ itemId: 'CITY', itemType: 'TEXT', fm: manager } as FieldConfig);
  expect(field.getValue()).toBe('Pune');
  // Given true, setValue also writes to the model.
  field.setValue('Agra', true);
  expect(modelData.CITY).toBe('Agra');
  // The form did not create this field, so the test disposes of it.
  field.destroy();
});
