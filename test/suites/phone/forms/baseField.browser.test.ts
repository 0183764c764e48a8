/*
 * Checks the base behaviour of the phone's fields on a text field in a real form: typing,
 * settings, subclasses, marks and late templates. Nearly all of it goes through openCity, which
 * builds a form with CITY and NOTE, opens it and returns ways to act on CITY and to read its
 * screen and its model. Tests compare these two sides, since a text can be visible but not stored,
 * or stored but not marked. Changes to shared options, prototypes and registries are undone when a
 * test finishes, so they must be made inside a running test.
 */
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Class } from '#core/classes/class';
import { options } from '#core/options';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { VFCR } from '#forms/formComponentRegistry';
import { VFEC } from '#forms/formEvents';
import type { FormConfig } from '#forms/manager/formManager';
import type { FormElements } from '#phone/fields/base/formElements';
import { TextField } from '#phone/fields/text/textField';
import { FormWrapper } from '#phone/forms/wrapper/formWrapper';
import { form, item } from '#server/builders/forms';
import { openMarket } from '../../../market/market';
import { holdTimers } from '../../../waiting';
import { newFormId, openForm } from '../../forms/stage';
import { phone } from './driver';

/** Opens a form with the text fields CITY, which has these properties, and NOTE. */
async function openCity(properties: object = {}, CITY?: unknown, config?: FormConfig) {
  // A new id for each call keeps the forms of different tests apart.
  const formId = newFormId();
  const items = [item('CITY', 'TEXT', { plainLbl: 'City', ...properties }), item('NOTE', 'TEXT')];
  await openMarket({ forms: [form(formId, items)] });
  // A falsy CITY, such as 0 or an empty string, opens the form with an empty model. The config is
  // spread last, so modelData in it would replace this one.
  const manager = await openForm({ formId, modelData: CITY ? { CITY } : {}, ...config });
  const field = manager.findField('CITY') as unknown as FormElements;
  // The handler passes only the value to the mock and returns the mock's answer to the form. That
  // is how a test refuses a text on VALIDATE.
  const hear = (event: string, answer?: (value: unknown) => unknown) => {
    const heard = vi.fn(answer);
    manager.registerHandler(event, 'CITY', (_form, _event, _id, value) => heard(value));
    return heard;
  };
  return {
    manager,
    field,
    hear,
    // Input, screen and model are read anew at each call, because a redraw may replace the
    // element.
    input: () => field.control[0] as HTMLInputElement,
    seen: () => phone.field(manager, 'CITY'),
    stored: () => manager.model.getValue('CITY'),
  };
}

/** Returns settings with which business code changes CITY. They can contain more than a definition. */
const overriding = (CITY: object): FormConfig => ({
  listeners: {
    // The listener runs before the form is initialised, early enough to prepare the answer of the
    // form's own handler. Only the next call gets these settings, keyed by item id.
    formbeforeinitialize(manager: Awaited<ReturnType<typeof openForm>>) {
      vi.spyOn(manager, 'runFormHandler').mockReturnValueOnce({ CITY });
    },
  },
});

/**
 * The options are shared by all forms, so the old values are copied first and written back at the
 * end. The object itself stays the same, and code that holds it sees the change. Call this before
 * the form opens.
 */
function setFormOptions(changes: Partial<typeof options.form>): void {
  const before = { ...options.form };
  Object.assign(options.form, changes);
  onTestFinished(() => void Object.assign(options.form, before));
}

describe('typing', () => {
  // The limits are strings, as in the metadata. Texts of 3 to 10 characters pass.
  const limits = { requiredInd: 'Y', minLength: '3', maxLength: '10' };

  test('an invalid text is stored and marked, and Enter takes its correction', async () => {
    const { input, seen, stored, manager } = await openCity(limits, 'Pune');
    expect(seen().messages()).toEqual([]);
    // With its blank this text has three characters, yet it fails the minimum of 3: the blank at
    // the end does not count, although it is stored.
    await seen().enter('ab ');
    expect(seen().messages()).toEqual(['City: at least 3 characters']);
    expect(stored()).toBe('ab ');

    // Coming back removes the mark but keeps the wrong text, so that the user can correct it.
    input().focus();
    expect([seen().messages(), input().value]).toEqual([[], 'ab ']);
    expect(manager.getFocussedField()).toMatchObject({ itemId: 'CITY' });
    await userEvent.fill(input(), 'Agra');
    // Enter stores the text without a blur.
    await userEvent.keyboard('{Enter}');
    expect([seen().messages(), stored()]).toEqual([[], 'Agra']);
  });

  test('a check takes the text that is being typed, also from within a change handler', async () => {
    const { input, stored, manager, hear } = await openCity(limits);
    // The handler starts another check while the first one is storing the text. If the field
    // stored it again there, CHANGE would be reported twice or without end.
    const changed = hear(VFEC.CHANGE, () => manager.isFormValid());
    await userEvent.fill(input(), 'Agra');
    // The input has not been left yet, so the check itself has to fetch the typed text, and must
    // do so without moving the focus.
    expect(manager.isFormValid()).toBe(true);
    expect([stored(), changed.mock.calls]).toEqual(['Agra', [['Agra']]]);
    expect(input()).toHaveFocus();
  });

  test.each([
    ['setReadOnlyFields', true],
    ['setEnabledFields', false],
  ] as const)('a text counts although %s locks the field before it is left', async (lock, flag) => {
    const { input, stored, manager } = await openCity({}, 'Pune');
    await userEvent.fill(input(), 'Agra');
    // The lock comes while "Agra" exists only in the input and the model still holds "Pune". The
    // typed text must win over the stored one.
    manager[lock](['CITY'], flag);
    expect(manager.isFormValid()).toBe(true);
    expect([input().value, stored()]).toEqual(['Agra', 'Agra']);
  });

  test('a text counts that the browser fills in without giving the input the focus', async () => {
    const { input, stored, manager } = await openCity(limits);
    input().value = 'Agra';
    // Only a change event arrives here, with no focus before it and no blur after it, so storing
    // cannot depend on either.
    input().dispatchEvent(new Event('change', { bubbles: true }));
    expect([stored(), manager.isFormValid()]).toEqual(['Agra', true]);
  });

  test('a visit to an empty field changes nothing, but marks a mandatory one', async () => {
    const { input, seen, manager, hear } = await openCity(limits);
    const changed = hear(VFEC.CHANGE);
    input().focus();
    input().blur();
    expect(seen().messages()).toEqual(['City is required.']);
    // Leaving runs the check and marks the field, but an untouched empty value must not count as
    // an edit.
    expect([changed.mock.calls, manager.model.dataChanged]).toEqual([[], false]);
  });

  test('a visit to a stored text keeps its line breaks, which an input cannot show', async () => {
    // A text input drops line breaks from its value, so what it shows differs from the model from
    // the start. Comparing the two on blur would store the shortened text and mark the form as
    // changed.
    const { input, seen, stored, manager } = await openCity({}, 'Station Road\r\nPune');
    input().focus();
    input().blur();
    expect([stored(), manager.model.dataChanged]).toEqual(['Station Road\r\nPune', false]);
    await seen().enter('Station Road, Pune');
    expect(stored()).toBe('Station Road, Pune');
  });

  test('a visit to a stored number leaves it a number', async () => {
    // The input can only give back the string "17". Storing that after a mere visit would change
    // the type of the value and report a change.
    const { input, stored, manager, hear } = await openCity({}, 17);
    const changed = hear(VFEC.CHANGE);
    input().focus();
    input().blur();
    expect([stored(), changed.mock.calls, manager.model.dataChanged]).toEqual([17, [], false]);
  });

  test('a refused text fails until another value takes its place', async () => {
    const { field, seen, manager } = await openCity({}, 'Pune');
    field.refuse('Not this.');
    expect([manager.isFormValid(), seen().messages()]).toEqual([false, ['Not this.']]);
    // The refusal belongs to the refused value. A new value from the model lifts it, without any
    // typing.
    manager.model.setValue('CITY', 'Agra');
    expect([manager.isFormValid(), seen().messages()]).toEqual([true, []]);
  });

  test('the handler of VALIDATE sees only what has passed, and may refuse it', async () => {
    const { field, seen, hear, manager } = await openCity(limits);
    const asked = hear(VFEC.VALIDATE, (text) => text !== 'Goa');
    // "ab" fails the minimum length and never reaches the handler. " Goa" passes with three
    // characters, and the handler gets it without the leading blank.
    await seen().enter('ab');
    await seen().enter(' Goa');
    expect(asked.mock.calls).toEqual([['Goa']]);
    // A plain false from the handler makes the field invalid but supplies no text, so the detail
    // stays empty.
    expect([field.isValid, field.ErrMsgDetail, manager.isFormValid()]).toEqual([false, '', false]);
  });

  test('a handler that refuses a text may say why', async () => {
    const { seen, hear, manager } = await openCity();
    hear(VFEC.VALIDATE, (text) => {
      if (text !== 'Goa') return true;
      // The message is set from within the check that is still running. The false returned next
      // must not wipe it, and neither must the later check of the whole form.
      manager.markInvalid('CITY', 'Not served.');
      return false;
    });
    await seen().enter('Goa');
    expect(seen().messages()).toEqual(['Not served.']);
    expect([manager.isFormValid(), seen().messages()]).toEqual([false, ['Not served.']]);
    await seen().enter('Pune');
    expect([manager.isFormValid(), seen().messages()]).toEqual([true, []]);
  });

  test('a handler may close the form while the field stores its text', async () => {
    const { field, hear, manager } = await openCity();
    // The form is destroyed in the middle of updateValue. The field has to notice this after the
    // handler returns and leave the model alone.
    hear(VFEC.VALIDATE, () => manager.destroy());
    field.updateValue('Agra');
    expect([field.hasEnded, manager.model.dataChanged]).toEqual([true, false]);
  });

  test('the type filters keys and input events, but not pasted text', async () => {
    const { input, seen } = await openCity({ vType: 'NUMBER' });
    // The letter is dropped, which leaves "13", and the arrow puts the caret at 1, between the
    // digits.
    await userEvent.type(input(), '1a3{ArrowLeft}');
    // Changing the value from a script raises no input event, so one is sent by hand with the
    // wanted type. The caret stands behind the new text before the filter runs.
    const insert = (data: string, inputType: string) => {
      const at = input().selectionStart ?? 0;
      input().setRangeText(data, at, at, 'end');
      input().dispatchEvent(new InputEvent('input', { data, inputType }));
      return [input().value, input().selectionStart];
    };
    expect(insert('b', 'insertText')).toEqual(['13', 1]);
    // Starting from "13" with the caret at 1, the "2" stays and the "c" goes. The caret must end
    // at 2, behind what was kept, and not at 3.
    expect(insert('2c', 'insertCompositionText')).toEqual(['123', 2]);
    // Pasted text stays as it is, so that the user sees what was wrong with it. It is only
    // rejected by the check on leaving.
    expect(insert('d', 'insertFromPaste')).toEqual(['12d3', 3]);
    input().blur();
    expect(seen().messages()).toEqual(['Enter a whole number.']);
  });

  test('a pause in typing is reported, but not after the very first key', async () => {
    const { input, hear } = await openCity();
    const paused = hear('valuechange');
    // Timers are held before the first key, so that the test decides when a pause has passed.
    holdTimers();
    await userEvent.type(input(), 'A');
    vi.runAllTimers();
    await userEvent.keyboard('gra');
    vi.runAllTimers();
    // The pause after "A" gives no report. The next three keys come without a pause between them
    // and give a single one, with the whole text.
    expect(paused.mock.calls).toEqual([['Agra']]);
  });

  test('typing and leaving change nothing outside the cell', async () => {
    const { field, input } = await openCity(limits);
    const changes: MutationRecord[] = [];
    const observer = new MutationObserver((records) => changes.push(...records));
    observer.observe(document.body, {
      subtree: true,
      childList: true,
      attributes: true,
      characterData: true,
    });
    await userEvent.type(input(), 'ab');
    input().blur();
    // Records that have not been delivered yet are lost on disconnect, so they are taken first.
    changes.push(...observer.takeRecords());
    observer.disconnect();
    const outside = changes.filter(({ target }) => !field.cell.contains(target));
    // The count proves that the observer saw something, without which an empty list of outside
    // changes would mean nothing.
    expect([changes.length > 0, outside]).toEqual([true, []]);
  });
});

describe('settings', () => {
  // Each row holds the metadata of the item, the settings from business code and the resulting
  // input. Business code wins over metadata, so maxValue 6 beats maxLength 4. The limit reaches
  // the input only when validateonkeypress is really true: with "Y" the property is -1, which is
  // how the browser says that there is none. A hidden label is still given to screen readers.
  test.each([
    [{ editableInd: 'N' }, { disabled: false }, { disabled: false }],
    [{}, { disabled: true }, { disabled: true }],
    [{ readOnlyInd: 'Y' }, { readOnly: false }, { readOnly: false }],
    [{ maxLength: '4' }, { validateonkeypress: true }, { maxLength: 4 }],
    [{ maxLength: '4' }, { validateonkeypress: true, maxValue: 6 }, { maxLength: 6 }],
    [{ maxLength: '4' }, { validateonkeypress: 'Y' }, { maxLength: -1 }],
    [{ hideLabel: 'Y' }, {}, { ariaLabel: 'City' }],
    [{ hideLabel: 'N', requiredInd: 'Y' }, {}, { ariaLabel: null, ariaRequired: 'true' }],
  ])('%o with %o gives an input with %o', async (properties, overrides, expected) => {
    const { input } = await openCity(properties, undefined, overriding(overrides));
    for (const [name, value] of Object.entries(expected))
      expect(input()).toHaveProperty(name, value);
  });

  // A bare number is taken as a percentage, and a length with a unit is kept. Anything beyond one
  // length falls back to the full width.
  test.each([
    ['60%', '60%'],
    ['60', '60%'],
    ['12.5em', '12.5em'],
    ['60%;position:fixed', '100%'],
  ])('the anchor %s gives the width %s', async (anchor, width) => {
    const { input } = await openCity({ anchor });
    expect(input().parentElement?.getAttribute('style')).toBe(`width:${width}`);
  });

  test('a field that only its item disables is still checked', async () => {
    // The input is disabled by its metadata, but it is empty and mandatory, so the form must not
    // pass.
    const { manager } = await openCity({ editableInd: 'N', requiredInd: 'Y' });
    expect(manager.isFormValid()).toBe(false);
  });

  test("the item's own value fills an empty model without changing the form", async () => {
    const { manager, input, stored } = await openCity({}, undefined, overriding({ value: 'Goa' }));
    // The default reaches both the input and the model, yet the form does not count as edited.
    expect([input().value, stored(), manager.model.dataChanged]).toEqual(['Goa', 'Goa', false]);
  });

  test('a long label is cut before its marker, and messages name the whole', async () => {
    const properties = { plainLbl: 'City of birth', labelCharCount: '4', requiredInd: 'Y' };
    const { manager, field, seen } = await openCity(properties);
    manager.isFormValid();
    // The label is cut to 4 characters, then gets the dots and the star. The message uses the
    // uncut text, and so does the title attribute.
    expect([seen().label(), seen().message()]).toEqual(['City...*', 'City of birth is required.']);
    expect(field.cell.querySelector('[title="City of birth"]')).not.toBeNull();
    // A blank label in between must not prevent the next one from being drawn. The new label is
    // shown in full, although it has more than 4 characters.
    manager.setLabel('CITY', '  ');
    manager.setLabel('CITY', 'Home town');
    expect(seen().label()).toBe('Home town*');
  });
});

describe('the classes of a script', () => {
  /** Registers a subclass in place of its parent, for the rest of the test. */
  function replaceField(COMP_NAME: string, Parent: typeof FormElements, members: object): void {
    // The same criteria put the parent back afterwards, so Parent has to be the class that was
    // registered under this name.
    const criteria = { COMP_TYPE: 'FORM_FIELDS', COMP_NAME } as const;
    VFCR.registerFormCmp(criteria, Class(Parent, members) as typeof FormElements);
    onTestFinished(() => VFCR.registerFormCmp(criteria, Parent));
  }

  test('a field has its own label, width and length', async () => {
    replaceField('wux-textfield', TextField, {
      // The label is set before the inherited method runs, because that method builds its result
      // from this property.
      getLabel(this: FormElements) {
        this.fieldLabel = 'Postcode';
        TextField.prototype.getLabel.call(this);
      },
      getLabelAlignType(this: FormElements) {
        this.labelAlignType = 'INLINE';
      },
      // The hook supplies the whole attribute and not just the width.
      setMinWidth(this: FormElements) {
        this.anchorStyle = 'style=width:6em';
      },
      // This replaces the check of the length: "4110" has 4 characters and fails, "411001" has 6
      // and passes.
      doMinMaxValidation(this: FormElements) {
        return String(this.getFieldValue()).length === 6;
      },
    });
    const { input, seen, field } = await openCity({ requiredInd: 'Y' });
    expect(seen().label()).toBe('Postcode*');
    expect(input().parentElement?.getAttribute('style')).toBe('width:6em');
    expect(field.cell.querySelector('.material-field')).not.toBeNull();
    await seen().enter('4110');
    expect(seen().messages()).toHaveLength(1);
    await seen().enter('411001');
    expect(seen().messages()).toEqual([]);
  });

  test('a field in view mode has its own text for no value', async () => {
    const { StaticField } = vq.lib as unknown as Record<string, typeof FormElements>;
    replaceField('wux-staticfield', StaticField as typeof FormElements, {
      emptyValue: 'not given',
    });
    const { field } = await openCity({}, undefined, { mode: 'view' });
    // The replacement text is only for display. The value stays empty, so that "not given" is not
    // taken for data.
    expect([field.control.text(), field.getFieldValue()]).toEqual(['not given', '']);
  });

  test('a form leaves out fields from its check', async () => {
    const checked: string[] = [];
    const Own = Class(FormWrapper, {
      childValidation(itemId: string, ...row: unknown[]) {
        checked.push(itemId);
        // Neither true nor false: with undefined the field has no say in the result of the form.
        if (itemId === 'NOTE') return undefined;
        return FormWrapper.prototype.childValidation.call(this, itemId, ...(row as []));
      },
    });
    // The wrapper class has to be registered before the form opens, since the form picks it up
    // from the registry.
    VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, Own as typeof FormWrapper);
    onTestFinished(() => VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, FormWrapper));
    const { manager } = await openCity({ requiredInd: 'Y' }, 'Pune');
    // NOTE is empty and now mandatory, so it would fail the form if it were counted.
    manager.setAllowBlank('NOTE', false);
    expect([manager.isFormValid(), checked]).toEqual([true, ['CITY', 'NOTE']]);
    const { wrapper } = manager as unknown as { wrapper: FormWrapper };
    // The inherited check does reject NOTE and clears the flag, which shows that only the override
    // kept the form valid.
    expect(FormWrapper.prototype.childValidation.call(wrapper, 'NOTE')).toBe(false);
    expect(wrapper.validFlag).toBe(false);
  });
});

describe('marks', () => {
  // Gives undefined when no tip is open, which the tests use to see that a tip has gone.
  const tipText = () => document.querySelector('[role=tooltip]')?.textContent;
  const iconOf = (field: FormElements, type: string) =>
    field.cell.querySelector(`[type=${type}]`) as HTMLElement;

  test('the error icon and the help open on a tap, and their tips go with them', async () => {
    // The option has to be set before the form opens, for the field to be drawn with an error
    // icon.
    setFormOptions({ errorLblPosition: 'inline' });
    const { manager, field, input } = await openCity({ helpInd: 'Y', maxLength: '9' });
    manager.markInvalid('CITY', 'Too <b>far</b>.');
    // Tags in a message are removed for the description, and for the tip as well.
    expect(input()).toHaveAccessibleDescription('Too far.');
    iconOf(field, 'error_Msg').click();
    expect(tipText()).toBe('Too far.');
    manager.clearInvalid('CITY');
    expect([tipText(), iconOf(field, 'error_Msg').checkVisibility()]).toEqual([undefined, false]);

    iconOf(field, 'Help_Msg').click();
    expect(tipText()).toBe('maximum of 9 characters allowed');
    // The tip lies outside the form's own life unless the field removes it, so ending the form
    // must close it too.
    manager.destroy();
    expect(tipText()).toBeUndefined();
  });

  test('with the success icon a mandatory field shows a tick or a cross', async () => {
    setFormOptions({ showValidationSuccessIcon: true });
    const { field, seen } = await openCity({ requiredInd: 'Y' });
    const look = () => field.cell.querySelector('[type=error_Msg].show > i')?.className;
    // An empty entry counts as a visit, which is enough to show the cross on a mandatory field.
    await seen().enter('');
    expect(look()).toBe('cancel');
    await seen().enter('Pune');
    expect([look(), seen().messages()]).toEqual(['tick', []]);
  });
});

describe('a template that comes late', () => {
  /** Holds the templates back. The returned function passes them to their fields. */
  function holdTemplates() {
    const waiting: (() => void)[] = [];
    // The real method is taken before the spy replaces it. Otherwise the mock below would call
    // itself.
    const { getLibLayer } = TextField.prototype;
    const spy = vi.spyOn(TextField.prototype, 'getLibLayer');
    onTestFinished(() => spy.mockRestore());
    spy.mockImplementation(function (this: TextField) {
      const layer = getLibLayer.call(this);
      // The new object inherits everything from the real layer and hides two of its methods, so
      // the shared layer stays unchanged.
      return Object.assign(Object.create(layer), {
        // With no compiled template at hand, the field has to ask for one and wait. The callback
        // later gets the real markup.
        getCompiledTemplate: () => undefined,
        getTemplate: (callback: (markup: string) => void) =>
          waiting.push(() => callback(layer.getCompiledTemplate()?.(this) ?? '')),
      });
    });
    return () => {
      // The list is emptied before the callbacks run, so a field that asks again during a callback
      // waits for the next call.
      for (const handOver of waiting.splice(0)) handOver();
    };
  }

  test('later calls join the waiting ones, and a redraw keeps them and the state', async () => {
    const arrive = holdTemplates();
    const { manager, field, input, seen } = await openCity();
    holdTimers();
    // Value, label and both locks are set while the field has no markup, so they must be kept
    // until it arrives.
    manager.model.setValue('CITY', 'Pune');
    manager.setLabel('CITY', 'Town');
    manager.setEnabledFields(['CITY'], false);
    manager.setReadOnlyFields(['CITY'], true);
    arrive();
    manager.model.setValue('CITY', 'Agra');
    manager.markInvalid('CITY', 'Too far.');
    // The redraw needs a template again, which is held back a second time. The value and the mark
    // set just before it must survive this gap.
    field.reRender();
    // Timers that run out while the markup is missing must neither fail nor use up the waiting
    // mark.
    vi.runAllTimers();
    arrive();
    expect(seen().messages()).toEqual([]);

    // The message is shown with a delay after the drawing, so it is absent at first and present
    // within 100 ms.
    vi.advanceTimersByTime(100);
    expect([seen().shown(), seen().label(), seen().message()]).toEqual([
      'Agra',
      'Town',
      'Too far.',
    ]);
    // Both locks survived the redraw, and no timer is left running.
    expect([input().disabled, input().readOnly, vi.getTimerCount()]).toEqual([true, true, 0]);
  });

  test('a field that has ended draws nothing', async () => {
    const arrive = holdTemplates();
    const { manager, field } = await openCity();
    // The field ends between its request and the arrival of the template, so the late callback
    // must find nothing to do.
    manager.destroy();
    arrive();
    expect(field.cell.firstChild).toBeNull();
  });
});
