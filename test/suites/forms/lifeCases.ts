/*
 * Follows a form through its life in a browser: the order of its opening steps, loading that fails
 * or comes late, validation, focus, drafts, forms added later, export and an early end. A test
 * serves definitions through openMarket, then works on the form through its manager and on single
 * fields through the driver of the binding. Tests that step in before the form is drawn use
 * startForm and wait with untilAnnounced; the others await openForm. Answers that matter for
 * timing are held or made to fail before the form starts, so that no request slips past.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VFLR } from '#core/registries/handlerRegistries';
import { FormExportManager } from '#forms/export/formExportManager';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { lockFields } from '#forms/submission/lockPart';
import { $ } from '#kit/document/jquery';
import { equals, form, group, item, mandatory, rows, subForm, when } from '#server/builders/forms';
import { watchDialogs } from '../../market/dialogs';
import { openMarket } from '../../market/market';
import type { FormDriver } from './driver';
import { elementOf, newFormId, openForm, startForm, untilAnnounced } from './stage';

const definitionRequest = { INPUT_ACTION: 'INIT_FORM_HEADER_ACTION' };
const dataRequest = { INPUT_ACTION: 'LOAD' };

/** Serves a form with the text fields NAME and CITY. Its listener registers these handlers. */
async function serveForm(registerHandlers: (manager: FormManager) => void = () => {}) {
  // A fresh id keeps out definitions and listeners that earlier tests have left in memory.
  const formId = newFormId();
  const items = [item('NAME', 'TEXT'), item('CITY', 'TEXT')];
  const market = await openMarket({ forms: [form(formId, items)] });
  VFLR.registerListener(
    formId,
    class {
      constructor(private readonly config: { fm: FormManager }) {}
      /**
       * Handlers registered here are in place early enough to hear PRE_INITIALIZE and
       * PRE_MODEL_LOAD.
       */
      registerHandlers = () => registerHandlers(this.config.fm);
    },
  );
  return { formId, market };
}

/**
 * Makes the form fetch its data: the PRE_MODEL_LOAD handler returns the request to send, and the
 * POST_MODEL_LOAD handler receives the answer and passes it on. It has to run before the form
 * loads its model, so tests call it from the listener or straight after startForm. onLoaded tells
 * a test that an answer got as far as the handler.
 */
function loadsData(manager: FormManager, onLoaded: () => void = () => {}): void {
  manager.registerHandler(VFEC.PRE_MODEL_LOAD, () => dataRequest);
  manager.registerHandler(VFEC.POST_MODEL_LOAD, (_manager, answer) => {
    onLoaded();
    return answer;
  });
}

function watchErrors() {
  // The spy still calls the real logger. A test that expects errors has to silence it by itself.
  const error = vi.spyOn(LOGGER, 'error');
  onTestFinished(() => error.mockRestore());
  return error;
}

export function lifeCases(driver: FormDriver): void {
  test('business code fills a panel with an element of its own', async () => {
    const formId = newFormId();
    // On the phone, a panel that is a container is a form of its own.
    const panel = group('PANEL', 'PANEL', [item('NAME', 'TEXT')], { containerInd: 'N' });
    await openMarket({ forms: [form(formId, [panel])] });
    const listeners = {
      formbeforeinitialize: (manager: FormManager) =>
        manager.registerHandler(VFEC.EXTERNAL_PLUGIN, 'PANEL', () =>
          Object.assign(document.createElement('p'), { textContent: 'Own content' }),
        ),
    };
    const shown = elementOf(await openForm({ formId, listeners }));
    expect(shown.querySelector('p')?.textContent).toBe('Own content');
    expect(shown.querySelector('input')).toBeNull();
  });

  test('a text that a script puts into a control counts with the event of its change', async () => {
    const entered: unknown[] = [];
    const { formId } = await serveForm((manager) => {
      manager.registerHandler(VFEC.CHANGE, 'NAME', (_manager, _event, _itemId, value) => {
        entered.push(value);
      });
    });
    const manager = await openForm({ formId });
    const input = $(elementOf(manager)).find('input').first();
    // The second 'Vikram' raises a change event although the text is the same. It must not reach
    // the handler, which therefore hears two values from three events.
    for (const text of ['Asha', 'Vikram', 'Vikram']) input.val(text).trigger('change');
    expect(entered).toEqual(['Asha', 'Vikram']);
    expect(manager.getModelData()).toMatchObject({ NAME: 'Vikram' });
  });

  test('the browser does not fill a secret with the password of the sign-on', async () => {
    const formId = newFormId();
    await openMarket({ forms: [form(formId, [item('PIN', 'PASSWORD')])] });
    const input = elementOf(await openForm({ formId })).querySelector('input');
    // Browsers fill in saved passwords in spite of "off".
    expect(input?.autocomplete).toBe('new-password');
  });

  test('a form takes its steps in order, also when its definition is in memory', async () => {
    const steps: string[] = [];
    // The void drops the number that push returns. Otherwise it would become the handler's result,
    // and PRE_MODEL_LOAD, for one, makes use of what its handler returns.
    const step = (name: string) => () => void steps.push(name);
    const { formId } = await serveForm((manager) => {
      manager.registerHandler(VFEC.PRE_INITIALIZE, step('overrides'));
      manager.registerHandler(VFEC.PRE_MODEL_LOAD, step('model'));
      manager.registerHandler(VFEC.POST_FORM_RENDERER, step('rendered'));
      manager.add_to_queue(step('queue'));
    });
    const listeners = { formbeforeinitialize: step('before'), initialized: step('initialized') };

    // The first round fetches the definition, the second opens the same id once it is known. Both
    // must give the same order of steps.
    for (const _origin of ['server', 'memory']) {
      const manager = startForm({ formId, listeners });
      // Even with the definition at hand the form must not finish inside startForm, so that a
      // caller can still register handlers on the manager it gets back.
      expect(manager.isInitialized).toBe(false);
      await untilAnnounced(manager);
      // splice(0) returns the steps and empties the list at once, so the second round starts from
      // nothing.
      expect(steps.splice(0).join(' ')).toBe('before overrides model queue rendered initialized');
    }
  });

  test('a form, and one that is added to it, can be loaded again after that has failed', async () => {
    const parts = [
      { formId: newFormId(), itemId: 'NAME' },
      { formId: newFormId(), itemId: 'CITY' },
    ];
    const forms = parts.map(({ formId, itemId }) => form(formId, [item(itemId, 'TEXT')]));
    const market = await openMarket({ forms });
    watchDialogs();
    // Each definition fails by itself, and each answer gives a function that mends just that one.
    const lost = parts.map(({ formId }) => market.answer({ FORM_ID: formId }, { status: 500 }));
    const mend = await Promise.all(lost);
    const manager = startForm({ formId: parts[0]?.formId });
    manager.pushForm({ formId: parts[1]?.formId ?? '', mode: 'edit' });
    const button = () => elementOf(manager).querySelector('button');
    // The failures are dealt with one after the other. Once the first form is mended and drawn,
    // the button has to be there again for the added one, and the whole stays invalid until both
    // are in.
    for (const [index, { itemId }] of parts.entries()) {
      await expect.poll(() => button()?.textContent).toBe('Try again');
      expect(manager.isFormValid()).toBe(false);
      // The mending comes before the click, since the click sends the request again and would
      // otherwise meet the same failure.
      await mend[index]?.();
      button()?.click();
      await vi.waitFor(() => expect(driver.field(manager, itemId).isShown()).toBe(true));
    }
    expect([button(), manager.isFormValid()]).toEqual([null, true]);
  });

  test('a form whose data has not come cannot be sent until that is loaded again', async () => {
    const { formId, market } = await serveForm(loadsData);
    watchDialogs();
    const mend = await market.answer(dataRequest, { status: 500 });
    const manager = startForm({ formId });
    const button = () => elementOf(manager).querySelector('button');
    await expect.poll(() => button()?.textContent).toBe('Try again');
    const city = driver.field(manager, 'CITY');
    await city.enter('Pune');
    // The refusal takes the focus to the button that loads the data again, as no field could put
    // this right.
    expect([manager.isFormValid(), document.activeElement]).toEqual([false, button()]);

    await mend();
    // The second answer is held, which opens a gap to show that a request on its way does not make
    // the form valid yet.
    const release = await market.hold(dataRequest, { json: { NAME: 'Asha', CITY: 'Agra' } });
    button()?.click();
    await market.untilRequested(dataRequest);
    expect(manager.isFormValid()).toBe(false);
    await release();
    await expect.poll(() => driver.field(manager, 'NAME').shown()).toBe('Asha');
    // NAME was untouched and takes the server's 'Asha', whereas CITY keeps the user's 'Pune' over
    // 'Agra'.
    expect([button(), manager.isFormValid(), city.shown()]).toEqual([null, true, 'Pune']);
  });

  test('a value that only a server could write is valid, until the user changes it', async () => {
    const formId = newFormId();
    const items = [
      item('DAYS', 'TEXT', { vType: 'NUMERIC', maxLength: '2' }),
      item('MAIL', 'TEXT', { vType: 'EMAIL' }),
      item('PRICE', 'AMOUNT', { maxLength: '3' }),
      item('TOTAL', 'AMOUNT'),
      item('RATE', 'RATE_FIELD'),
    ];
    await openMarket({ forms: [form(formId, items)] });
    // Each value would be refused or rewritten as an entry or by a careless conversion. DAYS has
    // six characters where two are allowed, MAIL has spaces around it, and TOTAL has more digits
    // than a JavaScript number can hold exactly.
    const data = {
      DAYS: '14.000',
      MAIL: ' asha@example.com ',
      PRICE: '-1234.50',
      TOTAL: '123456789012345678.00',
      RATE: '4.1210000',
    };
    // The form gets a copy, so that data stays as it was for the comparison below, even if the
    // form writes into the object it is given.
    const manager = await openForm({ formId, modelData: { ...data } });
    // Passing through a field without typing must neither reformat its value nor count as a
    // change.
    for (const itemId of Object.keys(data)) {
      const control = elementOf(manager).querySelector<HTMLElement>(`[name="${itemId}"]`);
      control?.focus();
      control?.blur();
    }
    expect([manager.isFormValid(), manager.model.dataChanged]).toEqual([true, false]);
    expect(manager.getModelData()).toEqual(data);
    await driver.field(manager, 'MAIL').enter('x');
    expect(manager.isFormValid()).toBe(false);
  });

  test('a refused form leads the user to its first wrong field, which says why until it is mended', async () => {
    const formId = newFormId();
    // NAME stands first but is optional, so the focus must go to CITY, the first wrong field and
    // not the first field.
    const items = ['NAME', 'CITY', 'MAIL'].map((id) =>
      item(id, 'TEXT', id === 'NAME' ? {} : { requiredInd: 'Y' }),
    );
    await openMarket({ forms: [form(formId, items)] });
    const manager = await openForm({ formId });
    expect(manager.isFormValid()).toBe(false);
    const city = elementOf(manager).querySelector('[name="CITY"]') as HTMLElement;
    expect(city).toHaveFocus();
    expect(driver.field(manager, 'CITY').message()).not.toBe('');
    expect(city).toHaveAccessibleDescription(/./);

    // Goes to MAIL and back. The reason must survive that, since only a new value mends the field.
    await userEvent.keyboard('{Tab}{Shift>}{Tab}{/Shift}');
    expect(city).toHaveFocus();
    expect(city).toHaveAccessibleDescription(/./);
    await driver.field(manager, 'CITY').enter('Pune');
    expect(city).not.toHaveAccessibleDescription(/./);

    await driver.field(manager, 'CITY').enter('');
    // A handler that chooses a field after validation has the last word. CITY is wrong again and
    // would get the focus without it.
    manager.registerHandler(VFEC.POST_VALIDATE, () => manager.focus('MAIL'));
    expect(manager.isFormValid()).toBe(false);
    expect(elementOf(manager).querySelector('[name="MAIL"]')).toHaveFocus();
  });

  test('a draft may lack what is mandatory, but is only saved with all that the user has entered', async () => {
    const formId = newFormId();
    await openMarket({
      forms: [form(formId, [item('PRICE', 'AMOUNT'), mandatory('CITY', 'TEXT')])],
    });
    const manager = await openForm({ formId, modelData: { PRICE: '5' } });
    const price = driver.field(manager, 'PRICE');
    // This is no amount. If the model holds the text, a draft can carry it; if not, saving would
    // silently lose what stands on the screen, so the draft must be refused.
    await price.enter('1.2.3');
    // Bindings differ in whether the form's data gets an invalid amount.
    expect(manager.maySaveDraft()).toBe(manager.getModelData().PRICE === '1.2.3');
    await price.enter('7');
    // The amount is in order now and CITY is still empty, which stops sending but not a draft.
    expect([manager.maySaveDraft(), manager.isFormValid()]).toEqual([true, false]);
  });

  test('a handler that checks the form after an entry takes the user away from no field', async () => {
    const formId = newFormId();
    const items = [mandatory('CITY', 'TEXT'), item('NAME', 'TEXT'), item('MAIL', 'TEXT')];
    await openMarket({ forms: [form(formId, items)] });
    const manager = await openForm({ formId });
    // CITY is mandatory and empty, so this check fails, and a failed check normally moves the
    // focus to the wrong field. Here it runs while Tab is leaving NAME, and the user must still
    // arrive in MAIL.
    const check = vi.fn(() => void manager.isFormValid());
    manager.registerHandler(VFEC.CHANGE, 'NAME', check);
    const inputOf = (itemId: string) =>
      elementOf(manager).querySelector(`[name="${itemId}"]`) as HTMLElement;
    await userEvent.click(inputOf('NAME'));
    await userEvent.keyboard('Asha{Tab}');
    expect(check).toHaveBeenCalled();
    expect(inputOf('MAIL')).toHaveFocus();
  });

  test.each([
    ['a field', '<input>'],
    ['an editor', '<div contenteditable></div>'],
    ['a frame', '<iframe></iframe>'],
  ])('a form that opens late leaves the keyboard to whoever types in %s', async (_, markup) => {
    const { formId } = await serveForm((form) => {
      // Together with the handler below and the early focus call, this gives the form several
      // reasons to pull the focus to CITY while it opens.
      form.registerHandler(VFEC.POST_VALIDATE, () => false);
      form.registerHandler(VFEC.POST_FORM_RENDERER, () => {
        form.markInvalid('CITY', 'Nobody is there.');
        form.isFormValid();
      });
    });
    document.body.insertAdjacentHTML('beforeend', markup);
    const other = document.body.lastElementChild as HTMLElement;
    onTestFinished(() => other.remove());
    // The other element has the focus before the form starts, as if the user had begun to type
    // there while waiting.
    other.focus();
    const manager = startForm({ formId });
    manager.focus('CITY');
    await untilAnnounced(manager);
    expect(document.activeElement).toBe(other);
    // The same call does move the focus once the form stands. Only requests from the time of
    // opening give way.
    manager.focus('CITY');
    await expect.poll(() => document.activeElement?.getAttribute('name')).toBe('CITY');
  });

  test('data that comes late leaves alone what the user has entered, or is typing', async () => {
    const formId = newFormId();
    const items = ['NAME', 'CITY', 'MAIL'].map((id) => item(id, 'TEXT'));
    const market = await openMarket({ forms: [form(formId, items)] });
    const json = { NAME: 'Asha', CITY: 'Agra', MAIL: 'asha@example.com' };
    // Held before the form starts, so that the answer cannot come before the user has typed.
    const release = await market.hold(dataRequest, { json });
    const manager = startForm({ formId });
    loadsData(manager);
    await untilAnnounced(manager);
    // Business code often writes back what it has made of the data.
    manager.model.on(VFEC.MODEL_DATA_CHANGE, () => {
      for (const itemId of ['NAME', 'MAIL']) {
        manager.model.setValue(itemId, `${manager.model.getValue(itemId)}`, true);
      }
    });
    const shown = (itemId: string) => driver.field(manager, itemId).shown();

    await driver.field(manager, 'CITY').enter('Pune');
    const mail = elementOf(manager).querySelector<HTMLElement>('input[name="MAIL"]') as HTMLElement;
    // fill leaves the focus in the field, so 'as' is on the screen but not yet entered, unlike
    // 'Pune' in CITY.
    await userEvent.fill(mail, 'as');
    await release();
    await expect.poll(() => shown('NAME')).toBe('Asha');
    expect([shown('CITY'), shown('MAIL')]).toEqual(['Pune', 'as']);

    // Leaving the field enters 'as', which from then on stands in the model in place of the
    // server's address.
    mail.blur();
    expect(manager.getModelData()).toEqual({ ...json, CITY: 'Pune', MAIL: 'as' });
    expect(manager.model.dataChanged).toBe(true);
  });

  test.each([
    ['a form', false],
    ['a form that is added to another one', true],
  ])('nobody can fill a row of %s before the stored rows have come', async (_, isAdded) => {
    const [formId, addedId, rowsId] = [newFormId(), newFormId(), newFormId()];
    const row = form(rowsId, [item('GOODS', 'TEXT')]);
    const box = group('BOX', 'PANEL', [rows(row, 1)]);
    const forms = isAdded
      ? [form(formId, [item('NAME', 'TEXT')]), form(addedId, [box])]
      : [form(formId, [box])];
    const market = await openMarket({ forms: [...forms, row] });
    watchDialogs();
    // Releasing this answer makes the load fail, hence the name of the function.
    const fail = await market.hold(dataRequest, { status: 500 });
    const manager = startForm({ formId });
    loadsData(manager);
    if (isAdded) manager.pushForm({ formId: addedId, mode: 'edit' });
    await untilAnnounced(manager);
    const find = (selector: string) => elementOf(manager).querySelector<HTMLElement>(selector);
    const goods = () => find('[name="GOODS"]') ?? expect.fail('There is no row.');
    // Being inert is inherited, so the lock may sit on any element around the field.
    const isLocked = () => goods().closest('[inert]') !== null;
    await vi.waitFor(() => expect(isLocked()).toBe(true));
    // A lock that someone else sets and ends must not open the row, which waits for its data for a
    // reason of its own.
    const endOtherLock = lockFields(manager);
    endOtherLock();
    expect(isLocked()).toBe(true);

    await fail();
    const button = () => find('.vq-load-notice > button');
    // The button has to lie outside the locked part, as nobody can click in an inert one. The row
    // itself stays shut after the failure, or an entry could clash with stored rows that are still
    // to come.
    await expect.poll(() => button()?.closest('[inert]')).toBeNull();
    expect(isLocked()).toBe(true);
    await market.answer(dataRequest, { json: { [rowsId]: { GOODS: ['Chair'] } } });
    button()?.click();
    await expect.poll(isLocked).toBe(false);
    expect([driver.field(manager, 'GOODS', 0).shown(), button()]).toEqual(['Chair', null]);
  });

  test('a mistake in the script of a form costs the user neither the form nor an entry', async () => {
    const fail = () => {
      throw new Error('The script has a mistake.');
    };
    const { formId } = await serveForm((manager) => {
      for (const event of [VFEC.VALIDATE, VFEC.CHANGE])
        manager.registerHandler(event, 'CITY', fail);
      manager.registerHandler(VFEC.PRE_INITIALIZE, fail);
      // Throws last, after the three handlers are registered, so that their own mistakes are
      // tested too.
      fail();
    });
    const error = watchErrors().mockImplementation(() => {});
    const manager = await openForm({ formId });
    // One error comes from registerHandlers and one from PRE_INITIALIZE. The handlers of CITY have
    // not run yet.
    expect(error).toHaveBeenCalledTimes(2);
    await driver.field(manager, 'CITY').enter('Pune');
    // A CHANGE handler that throws does not undo the entry, and a VALIDATE handler that throws
    // does not count as a refusal.
    expect([manager.getModelData(), manager.isFormValid()]).toEqual([{ CITY: 'Pune' }, true]);
  });

  test('calls from before the render take effect in their order', async () => {
    const { formId } = await serveForm();
    const manager = startForm({ formId });
    // Each pair of calls contradicts itself, so the result depends on the order. Played back the
    // other way round, NAME would be hidden and hold 'Old'.
    manager.setVisibleFields(['NAME', 'CITY'], false);
    manager.setVisibleFields(['NAME'], true);
    manager.model.setValue('NAME', 'Old');
    manager.model.setValue('NAME', 'Asha');
    manager.markInvalid('NAME', 'Not known');
    await untilAnnounced(manager);

    const name = driver.field(manager, 'NAME');
    await expect.poll(name.message).toBe('Not known');
    expect([name.isShown(), name.shown()]).toEqual([true, 'Asha']);
    expect(driver.field(manager, 'CITY').isShown()).toBe(false);
  });

  test('code changes a form that is still being added, or takes it back', async () => {
    const forms = ['MAIL', 'PHONE'].map((id) => form(newFormId(), [item(id, 'TEXT')]));
    const whole = form(newFormId(), [item('NAME', 'TEXT')]);
    const market = await openMarket({ forms: [whole, ...forms] });
    const manager = await openForm({ formId: whole.id });
    const [mail, phone] = forms.map(({ id }) => id) as [string, string];
    // Both definitions are held, so the calls below meet forms that are asked for but not there.
    const releases = [await market.hold({ FORM_ID: mail }), await market.hold({ FORM_ID: phone })];
    manager.pushForm({ formId: mail, mode: 'edit' });
    manager.pushForm({ formId: phone, mode: 'edit' });
    // PHONE does not exist yet, so the form has to remember the lock until the field is drawn.
    manager.setEnabledFields(['PHONE'], false);
    manager.removeForm(mail);
    // PHONE's definition arrives first and MAIL's last, after its form was taken back. The late
    // one must add no field and leave nothing to wait for.
    for (const release of releases.reverse()) await release();
    await market.untilAnswered();
    await expect.poll(() => manager.awaitsForm).toBe(false);
    expect(driver.field(manager, 'PHONE').isEnabled()).toBe(false);
    expect([manager.findField('MAIL'), manager.isFormValid()]).toEqual([null, true]);
  });

  test('what the user enters reaches the model and the change handler', async () => {
    const changed = vi.fn();
    const { formId } = await serveForm((manager) =>
      manager.registerHandler(VFEC.CHANGE, 'CITY', (_manager, _event, _id, value) =>
        changed(value),
      ),
    );
    const manager = await openForm({ formId, modelData: { NAME: 'Asha' } });
    await expect.poll(driver.field(manager, 'NAME').shown).toBe('Asha');
    expect(manager.model.dataChanged).toBe(false);

    await driver.field(manager, 'CITY').enter('Pune');
    expect(manager.getModelData()).toMatchObject({ NAME: 'Asha', CITY: 'Pune' });
    expect(changed.mock.calls).toEqual([['Pune']]);
    expect(manager.model.dataChanged).toBe(true);
  });

  test('data that comes after the render is shown, and counts as no change', async () => {
    const { formId, market } = await serveForm(loadsData);
    // Held until the form is drawn, so that the data has to reach fields already on the screen.
    const release = await market.hold(dataRequest, { json: { CITY: 'Agra' } });
    const manager = await openForm({ formId });
    await release();
    await expect.poll(driver.field(manager, 'CITY').shown).toBe('Agra');
    expect(manager.model.dataChanged).toBe(false);
  });

  test('an export holds what a shut tab would show', async () => {
    // The replacement makes no export and only records its arguments, from which printed reads the
    // result.
    const exported = vi.spyOn(FormExportManager.prototype, 'formExport').mockReturnValue();
    onTestFinished(() => exported.mockRestore());
    const goods = form(newFormId(), [item('GOODS', 'TEXT')]);
    const stop = form(newFormId(), [item('STOP', 'TEXT')]);
    const sumItems = [item('PLACE', 'TEXT'), item('TOTAL', 'AMOUNT'), item('CRATE', 'TEXT')];
    const sums = form(newFormId(), [...sumItems, rows(stop, 2)]);
    const tabs = group('TABS', 'TABPANEL', [subForm(goods), subForm(sums)]);
    // The condition joins two tabs: GOODS in the first hides CRATE in the second, even while that
    // one is shut.
    const conditions = [when([equals('GOODS', 'Lamp')], { CRATE: 'hide' })];
    const whole = form(newFormId(), [tabs], { conditions });
    await openMarket({ forms: [whole, goods, sums, stop] });
    const stops = { [stop.id]: [{ STOP: 'Agra' }, { STOP: 'Goa' }] };
    const modelData = { GOODS: 'Lamp', PLACE: 'Pune', TOTAL: '100.00', CRATE: 'Old', ...stops };
    const manager = await openForm({ formId: whole.id, modelData });
    // Gives one list per export, with hidden entries and entries of child items left out. The
    // second part of a key is the item's id, so an entry reads like 'PLACE: Pune'.
    const printed = () =>
      exported.mock.calls.map(([, record]) =>
        Object.entries(record?.SVC ?? {})
          .filter(([, entry]) => !entry?.childItem && entry?.VISIBLE_IND !== 'N')
          .map(([key, entry]) => `${key.split('|||')[1]}: ${entry?.screenViewData}`),
      );
    // CRATE is missing because 'Lamp' hides it, and the two rows of STOP come as one joined text.
    const holding = (total: string) => [
      'GOODS: Lamp',
      'PLACE: Pune',
      `TOTAL: ${total}`,
      'STOP: Agra, Goa',
    ];
    manager.exportForForms('PDF');
    await expect.poll(printed).toEqual([holding('100.00')]);

    manager.setActiveTab('TABS', sums.id);
    await expect.poll(() => driver.field(manager, 'PLACE').shown()).toBe('Pune');
    manager.setActiveTab('TABS', goods.id);
    // The tab has been drawn with 100.00 and shut again. The export has to give the new total from
    // the model and not what was last on the screen.
    manager.model.setValue('TOTAL', '200.00');
    manager.exportForForms('PDF');
    await expect.poll(printed).toEqual([holding('100.00'), holding('200.00')]);
  });

  test('a form that ends while its definition is on the way draws and announces nothing', async () => {
    const { formId, market } = await serveForm();
    const release = await market.hold(definitionRequest);
    const initialized = vi.fn();
    const error = watchErrors();
    const manager = startForm({ formId, listeners: { initialized } });
    // Taken before the form is destroyed, so that the check below can still look into the place
    // where it would have drawn.
    const view = elementOf(manager);
    // Without this wait the form might end before it asks for anything, and the late answer would
    // never be put to the test.
    await market.untilRequested(definitionRequest);
    manager.wrapper.destroy();
    await release();
    // The checks below expect that nothing happens, so they mean something only once the answer
    // has really come in.
    await market.untilAnswered();

    expect(view.querySelector('input')).toBeNull();
    expect(initialized).not.toHaveBeenCalled();
    expect(error).not.toHaveBeenCalled();
  });

  test('a form that ends while its data is on the way takes none of it', async () => {
    const loaded = vi.fn();
    const { formId, market } = await serveForm((manager) => loadsData(manager, loaded));
    const release = await market.hold(dataRequest, { json: { CITY: 'Agra' } });
    const error = watchErrors();
    // The test keeps the object it hands to the form, so that a late write into it would be seen.
    const modelData = {};
    const manager = await openForm({ formId, modelData });
    await market.untilRequested(dataRequest);
    manager.wrapper.destroy();
    await release();
    await market.untilAnswered();

    expect(loaded).not.toHaveBeenCalled();
    expect(modelData).not.toHaveProperty('CITY');
    expect(error).not.toHaveBeenCalled();
  });
}
