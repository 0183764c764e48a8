/*
 * Follows a form from its start into use: conditions show and hide fields, loaded data arrives,
 * and other forms are pushed into it. The tests act at different moments, since startForm returns
 * before the form is drawn, while openForm hands over a form whose fields can be used at once. For
 * a started form, untilAnnounced bridges the gap. Shown state and messages are read through the
 * bare driver, validity and order through the manager.
 */
import { expect, test } from 'vitest';
import { VFLR } from '#core/registries/handlerRegistries';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { equals, form, item, mandatory, when } from '#server/builders/forms';
import { bare } from '../bareBinding/forms/driver';
import { openMarket } from '../market/market';
import { newFormId, openForm, startForm, untilAnnounced } from '../suites/forms/stage';

const pickup = { formId: 'PICKUP_FORM' };

test('the dock of a pickup shows only for Pune, also from the start', async () => {
  await openMarket();
  const manager = await openForm(pickup);
  // Stays tied to the field of this first form, so the last check can tell that a second form with
  // other data leaves it hidden.
  const { isShown } = bare.field(manager, 'DOCK');
  expect(isShown()).toBe(false);
  manager.model.updateValue('CITY', 'PN');
  expect(isShown()).toBe(true);
  manager.model.updateValue('CITY', 'AG');
  expect(isShown()).toBe(false);

  const draft = await openForm({ ...pickup, modelData: { CITY: 'PN' } });
  expect([bare.field(draft, 'DOCK').isShown(), isShown()]).toEqual([true, false]);
});

test('data that is loaded after the render opens the dock too', async () => {
  const market = await openMarket();
  await market.answer({ INPUT_ACTION: 'LOAD', FORM_ID: pickup.formId }, { json: { CITY: 'PN' } });
  const manager = startForm(pickup);
  // Both handlers are added before the form is announced: the first supplies the parameters of the
  // load request, the second passes the answer on as the model.
  manager.registerHandler(VFEC.PRE_MODEL_LOAD, () => ({ INPUT_ACTION: 'LOAD' }));
  manager.registerHandler(VFEC.POST_MODEL_LOAD, (_manager, answer) => answer);
  await untilAnnounced(manager);
  await expect.poll(bare.field(manager, 'DOCK').isShown).toBe(true);
  // Loaded data becomes the starting point, so it does not count as a change.
  expect([manager.model.initModel, manager.model.dataChanged]).toEqual([{ CITY: 'PN' }, false]);
});

test('a field that is hidden, shown and marked before it is drawn shows its message', async () => {
  await openMarket();
  const manager = startForm(pickup);
  // Makes sure that the calls below really come before the drawing.
  expect(manager.formPanelRendered).toBe(false);
  manager.setVisibleFields(['CONTACT'], false);
  manager.setVisibleFields(['CONTACT'], true);
  manager.markInvalid('CONTACT', 'Not known');
  await untilAnnounced(manager);
  const contact = bare.field(manager, 'CONTACT');
  expect([contact.isShown(), contact.message()]).toEqual([true, 'Not known']);
});

test('pushed forms take their places, follow their conditions and are checked', async () => {
  const [formId, top, bottom] = [newFormId(), newFormId(), newFormId()];
  const conditions = [when([equals('NAME', 'Asha')], { NOTE: 'show' })];
  await openMarket({
    forms: [
      form(formId, [item('NAME', 'TEXT')]),
      form(top, [item('HEAD', 'TEXT')]),
      form(bottom, [mandatory('NOTE', 'TEXT', { visibleInd: 'N' })], { conditions }),
    ],
  });
  VFLR.registerListener(
    formId,
    class {
      constructor({ fm }: { fm: FormManager }) {
        // Runs while the main form is being set up, so this form is pushed first and still ends up
        // last.
        fm.pushForm({ formId: bottom, mode: 'edit' });
      }
    },
  );
  const manager = await openForm({ formId, modelData: { NAME: 'Asha' } });
  manager.pushForm({ formId: top, direction: 'TOP' });
  expect(manager.isFormValid()).toBe(false);
  const drawnIds = () =>
    [...manager.getFormView().querySelectorAll('input')].map(
      (input) => input.parentElement?.dataset.itemId,
    );
  await expect.poll(drawnIds).toEqual(['HEAD', 'NAME', 'NOTE']);

  // NOTE starts hidden and is shown by a value in another form. Being mandatory and empty, it then
  // makes the whole form invalid.
  expect([bare.field(manager, 'NOTE').isShown(), manager.isFormValid()]).toEqual([true, false]);
  await bare.field(manager, 'NOTE').enter('Gate 2');
  expect(manager.isFormValid()).toBe(true);
  const { formIds, SVC } = manager.screenView.getFormScreenView();
  expect(formIds).toEqual([formId, top, bottom]);
  expect(SVC[formId]?.childItem).toEqual([top, `${formId}|||NAME`, bottom]);
});
