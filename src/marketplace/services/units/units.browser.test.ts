/*
 * Runs both unit screens in a browser with their registered handlers and templates. A test draws
 * units, acts on the cells, prepares the server's answers and then presses a bar button, after
 * which it looks at the dialog, the requests and the recorded changes. The widget itself is a mock
 * whose refresh loads nothing, so the old table stays in the page after a save. The tests share
 * serviceStore: beforeEach restores the selection, and each draw resets the stage and the changes
 * through takeUnits.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import '#core/dialogs/dialog';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { encode } from '#core/values/encoding';
import '#kit/templateHelpers/helpers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { templates } from '#workspace/templates/engine';
import { widgets } from '#workspace/widgets/widgets';
import '../../common/templateHelpers/helpers';
import type { OrderRecord } from '../../orders/record/orderRecord';
import { serviceStore } from '../serviceStore';
import './unitHandlers';

const controller = '/units';
const entry = 'CONSUMABLE_IDENTITY_APP';
const review = 'CONSIGNEE_CONSUMABLE_IDENTITY_APP';
/**
 * The button names lack their common ending, which draw and press add.
 */
const parts: Record<string, { template: string; buttons: string[] }> = {
  [entry]: { template: 'consumable_identity_fields_template', buttons: ['SUBMIT'] },
  [review]: {
    template: 'consignee_consumable_identity_fields_template',
    buttons: ['SUBMIT', 'REJECT'],
  },
};

/**
 * Only item 7 exists, so selecting any other id leaves the table without columns of its own. The
 * integer column lets a test type a letter that must not get in.
 */
const order: OrderRecord = {
  contract: { number: 'CN-1' },
  order_items: [
    {
      id: 7,
      consumable_unit_fields: {
        elements: [
          { code: 'plate', display_name: 'Plate', data_type: 'string' },
          { code: 'seats', display_name: 'Seats', data_type: 'integer' },
        ],
      },
    },
  ],
};

/**
 * The values are a text with escaped quotes and the switches are booleans, so takeUnits has to
 * convert both before the template can compare and show them.
 */
const unit = (id: number, slot: string, changes: object = {}) => ({
  consumable_unit_data_id: id,
  slot,
  is_active: true,
  is_approved: true,
  consumable_unit_fields_data: `{&quot;plate&quot;:&quot;MH ${id}&quot;,&quot;seats&quot;:4}`,
  wfStage: 'WaitingForConsigneeReview',
  ...changes,
});

const refresh = vi.fn();

/** Loads and draws the units as their widget does. */
function draw(widgetId: string, wfStage: string, ...data: object[]): void {
  // The stage given to draw replaces the one in each unit. Without units it goes nowhere, and
  // takeUnits falls back to AutoCreated.
  const value = { ALL_RECORDS: [{ data: data.map((one) => ({ ...one, wfStage })) }] };
  // This must run before the template, because it replaces ALL_RECORDS with the single table
  // record that the template draws.
  VWEH.getHandler(widgetId, VWEC.AFTER_DATA_LOAD)?.(widgetId, {}, '', { response: { value } });
  const { template, buttons = [] } = parts[widgetId] ?? {};
  const markup = templates[`zav/fulfilment/services/${template}`]?.({ records: value.ALL_RECORDS });
  document.body.innerHTML = `<div data-widgetid="${widgetId}">
    <main>${markup}</main>
    ${buttons.map((id) => `<a class="${id}_CONSUMABLE_BTN_outerCont">${id}</a>`).join('')}
  </div>`;
  const elem = document.querySelector('main');
  VWEH.getHandler(widgetId, VWEC.AFTER_TEMPLATE_LOAD)?.({ elem });
}

const press = (widgetId: string, button: string) =>
  VWEH.getHandler(widgetId, VWEC.BBAR_BUTTON_CLICK)?.(`${button}_CONSUMABLE_BTN`);

/**
 * The index counts the rows from the top. Added rows are appended, so with two units from the
 * server the first added row has index 2.
 */
const cell = (column: string, index: number) =>
  document.querySelectorAll(
    `.consumable_data_table [data-monitorChanges][data-col-id="${column}"]`,
  )[index] as HTMLInputElement;
const slots = () =>
  [...document.querySelectorAll('.consumable_data_table [type="label"]')].map(
    ({ textContent }) => textContent,
  );
const shownButtons = () =>
  [...document.querySelectorAll<HTMLElement>('a')].filter((one) => one.checkVisibility()).length;

const answerWith = (record: object) =>
  commands.answerRequests(controller, {
    body: encode({ response: { value: { ALL_RECORDS: [record] } } }),
  });

/**
 * Requests without the field are dropped, such as the one that asks for the units after a refusal.
 * What remains is one parsed value for each request that carries the field.
 */
const sent = async (field: string) =>
  (await commands.requestsSeen(controller))
    .flatMap(({ body }) => new URLSearchParams(body).get(field) ?? [])
    .map((value) => JSON.parse(value));

/**
 * Waiting until the dialog is gone keeps the next call from finding the old one. The click matters
 * too: after a successful save the refresh only happens on OK.
 */
async function acknowledge(text: string): Promise<void> {
  await expect.element(page.getByRole('dialog')).toHaveTextContent(text);
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
}

beforeEach(() => {
  refresh.mockClear();
  workspaceMetadata.setControllerUrl(controller);
  // With this mock a refresh can be counted, but it neither reloads the units nor draws the table
  // again.
  vi.spyOn(widgets, 'getWidget').mockReturnValue({ refresh } as never);
  Object.assign(serviceStore, {
    SELECTED_ORDER: order,
    SELECTED_ORDER_ITEM_ID: '7',
    SELECTED_CONSIGNEE_ID: 'U1',
  });
});

const inReview = 'WaitingForConsigneeReview';
/**
 * One switch is given as a boolean and the other as a text, the two forms in which the server may
 * send them.
 */
const off = { is_active: false };
const refused = { is_approved: 'false' };

it.each([
  // For each case: whether the plate, the switch "active" and the switch "approved" are open, and the number of
  // buttons.
  [entry, 'AutoCreated', {}, [true, true, false], 1],
  [entry, 'Rejected', refused, [false, true, false], 1],
  [entry, 'Rejected', { ...refused, ...off }, [false, false, false], 1],
  [entry, inReview, {}, [false, false, false], 0],
  [review, inReview, {}, [false, false, true], 2],
  [review, '', {}, [false, false, false], 0],
])(
  '%s, at the stage "%s", lets the user edit a unit with %j',
  (id, stage, changes, ...expected) => {
    draw(id, stage, unit(1, 'Car 1', changes));
    // The buttons depend on the stage alone, but the cells also on the unit. A rejected unit that
    // is switched off has no open cell, yet the seller still has the button, for instance to send
    // other units.
    const open = ['plate', 'is_active', 'is_approved'].map((column) => !cell(column, 0).disabled);
    expect([open, shownButtons()]).toEqual(expected);
    expect([cell('plate', 0).value, cell('seats', 0).value]).toEqual(['MH 1', '4']);
    // Of the cases, just the one that includes "off" has this key, so this expects the approval to
    // be hidden for a unit that no longer works.
    expect(cell('is_approved', 0).checkVisibility()).toBe(!('is_active' in changes));
  },
);

it('an order without fields and an answer without units give an empty table, and forget the last stage', async () => {
  draw(review, inReview, unit(1, 'Car 1'));
  // The order has no item 8, so no columns are found and only the three fixed headings remain. The
  // first drawing has left the stage of a review behind, which would keep the consignee's two
  // buttons visible if the empty answer didn't replace it.
  serviceStore.SELECTED_ORDER_ITEM_ID = '8';
  draw(review, '');
  expect([...document.querySelectorAll('th')].map(({ textContent }) => textContent)).toEqual([
    'Resource',
    'Is Active',
    'Is Approved',
  ]);
  expect([slots(), shownButtons(), serviceStore.logCycleWfStage]).toEqual([[], 0, 'AutoCreated']);
  await expect.element(page.getByText('There are no resources.')).toBeVisible();
});

it.each([
  ['SUCCESS', 'There are no resources.'],
  ['FAIL', 'Locked'],
])('a list without units that ends with %s says "%s"', (responseCode, text) => {
  // Both answers carry the message "Locked". takeUnits passes it on only for the failure, so the
  // successful one shows the template's own text.
  const value = { ALL_RECORDS: [{ responseCode, message: 'Locked' }] };
  VWEH.getHandler(entry, VWEC.AFTER_DATA_LOAD)?.(entry, {}, '', { response: { value } });
  const { template } = parts[entry] ?? {};
  document.body.innerHTML =
    templates[`zav/fulfilment/services/${template}`]?.({ records: value.ALL_RECORDS }) ?? '';
  expect(document.querySelector('.no-data-alert')?.textContent).toBe(text);
});

it('no browser translates the names of the slots, which are sent as the page shows them', async () => {
  draw(entry, 'Approved', unit(1, 'Car 1'));
  // Switching the unit off adds a row for its slot, so the check covers a label drawn from the
  // server's data and one that addRow has filled.
  await userEvent.click(cell('is_active', 0));
  const names = document.querySelectorAll<HTMLElement>('.consumable_data_table [type="label"]');
  expect(Array.from(names, ({ translate }) => translate)).toEqual([false, false]);
});

it('who leaves a slot is replaced, and the changes stay until a save has succeeded', async () => {
  draw(entry, 'Approved', unit(1, 'Car 1'), unit(2, 'Car 2'));
  // Keeps the object itself, to prove at the end that a save empties it and doesn't put another in
  // its place.
  const model = serviceStore.CONSUMABLE_MODEL_DATA;
  await press(entry, 'SUBMIT');
  await acknowledge('No data to save');
  // Each unit that is switched off gets an empty row at the end of the table, in the order of the
  // clicks: first Car 1, then Car 2.
  await userEvent.click(cell('is_active', 0));
  await userEvent.click(cell('is_active', 1));
  expect(slots()).toEqual(['Car 1', 'Car 2', 'Car 1', 'Car 2']);
  await userEvent.type(cell('seats', 2), 'a5');
  // The plate of the added row is still empty. The second press shows that a fault found before
  // sending leaves the buttons usable.
  for (const _ of [1, 2]) {
    await press(entry, 'SUBMIT');
    await acknowledge('Please fill all required fields');
  }
  await userEvent.type(cell('plate', 2), 'MH "3"');
  // Unit 2 works again, so the row added for Car 2 disappears with its values. Unit 2 itself stays
  // among the changes and is sent as active.
  await userEvent.click(cell('is_active', 1));
  expect(slots()).toEqual(['Car 1', 'Car 2', 'Car 1']);

  await answerWith({ responseCode: 'FAIL', message: '<i>Closed</i>' });
  await press(entry, 'SUBMIT');
  await acknowledge('Closed');
  const fields = { plate: 'MH 2', seats: '4' };
  // A change records the whole row, so plate and seats are sent although only the switches were
  // clicked. Number-like keys come first in an object, which puts units 1 and 2 before NEW_1. That
  // row is sent with the id -1, and its seats are 5 because the letter was not accepted.
  const entries = [
    {
      consumable_unit_data_id: '1',
      is_active: 'false',
      is_approved: 'true',
      slot: 'Car 1',
      consumable_unit_fields_data: { ...fields, plate: 'MH 1' },
    },
    {
      consumable_unit_data_id: '2',
      is_active: 'true',
      is_approved: 'true',
      slot: 'Car 2',
      consumable_unit_fields_data: fields,
    },
    {
      consumable_unit_data_id: '-1',
      is_active: 'true',
      is_approved: 'true',
      slot: 'Car 1',
      consumable_unit_fields_data: { plate: 'MH "3"', seats: '5' },
    },
  ];
  expect(await sent('consumable_unit_fields_data')).toEqual([entries]);

  await answerWith({ responseCode: 'SUCCESS', message: 'Sent' });
  await press(entry, 'SUBMIT');
  // The refusal has not removed anything from the model, so the second attempt sends the same
  // three rows.
  expect(await sent('consumable_unit_fields_data')).toEqual([entries]);
  expect(refresh).not.toHaveBeenCalled();
  await acknowledge('Sent');
  expect(refresh).toHaveBeenCalledOnce();
  // The buttons are hidden by the code that runs on OK, not by a new drawing, since the mocked
  // refresh draws nothing.
  expect([model, shownButtons()]).toEqual([{}, 0]);
  expect(serviceStore.CONSUMABLE_MODEL_DATA).toBe(model);
});

it('a slot has one active unit: switching on an earlier one switches off the other', async () => {
  draw(entry, 'Approved', unit(1, 'Car 1', off), unit(2, 'Car 2'), unit(3, 'Car 1'));
  // Units 1 and 3 share Car 1. Switching on unit 1 switches off unit 3 and records its whole row,
  // while unit 2 in Car 2 stays as it was.
  await userEvent.click(cell('is_active', 0));
  expect([0, 1, 2].map((index) => cell('is_active', index).checked)).toEqual([true, true, false]);
  expect(serviceStore.CONSUMABLE_MODEL_DATA).toMatchObject({
    1: { is_active: true },
    3: { is_active: false, plate: 'MH 3' },
  });
});

it('a rejection needs a unit that is switched off, an approval needs nothing', async () => {
  // Unit 1 is refused but no longer works, so its approval is hidden and doesn't count as a
  // rejection. Unit 2 is still approved, so the first press of "reject" finds nothing to reject.
  draw(review, inReview, unit(1, 'Car 1', { ...off, ...refused }), unit(2, 'Car 1'));
  await press(review, 'REJECT');
  await acknowledge('Switch off the units that you reject.');
  await answerWith({});
  await press(review, 'SUBMIT');
  await acknowledge('No answer has arrived');
  await userEvent.click(cell('is_approved', 1));
  await press(review, 'REJECT');
  await acknowledge('No answer has arrived');
  // The approval without changes sends an empty list. The rejection sends only the changed unit 2,
  // without its values or its active switch, which a review can't change.
  expect(await sent('consumable_data')).toEqual([
    [],
    [{ consumable_unit_data_id: '2', is_approved: 'false', slot: 'Car 1' }],
  ]);
});

it.each([
  [entry, 'Approved', 'plate', inReview],
  [review, inReview, 'is_approved', 'Approved'],
])(
  'a refusal in %s keeps the changes, unless a colleague has sent the units',
  async (id, stage, column, next) => {
    draw(id, stage, unit(1, 'Car 1'));
    const changed = cell(column, 0);
    if (column === 'plate') await userEvent.fill(changed, 'MH 9');
    else await userEvent.click(changed);
    // Leaving the field makes sure that the typed plate is recorded before the save reads the
    // model.
    await userEvent.tab();
    // The first round returns the units at the same stage, so the changes stay. In the second they
    // are at a stage where this side can't save, which leads to the one refresh. The checks at the
    // start of that round prove that the first had none.
    for (const wfStage of [stage, next]) {
      expect(refresh).not.toHaveBeenCalled();
      expect(serviceStore.CONSUMABLE_MODEL_DATA).not.toEqual({});
      const refusal = { responseCode: 'FAIL', message: 'Refused' };
      const units = { responseCode: 'SUCCESS', data: [unit(1, 'Car 1', { wfStage })] };
      // The order counts: the refusal answers the save, and the units answer the question that
      // follows it.
      const answers = [refusal, units].map((record) => ({
        body: encode({ response: { value: { ALL_RECORDS: [record] } } }),
      }));
      await commands.answerRequests(controller, ...answers);
      const sending = press(id, 'SUBMIT');
      await acknowledge('Refused');
      // The press ends only after the units have been asked for and compared. Without this wait,
      // the refresh could be checked too early.
      await sending;
    }
    expect(refresh).toHaveBeenCalledOnce();
  },
);

it('a review tells which units the user sees, and gets the newer ones after a refusal', async () => {
  // Both have the same id and the same stage, so only the version can reveal that the units have
  // changed.
  const [older, newer] = ['v1', 'v2'].map((VERSION) => unit(1, 'Car 1', { VERSION }));
  draw(review, inReview, older as object);
  const refusal = { responseCode: 'FAIL', message: 'Changed meanwhile' };
  const answers = [refusal, { responseCode: 'SUCCESS', data: [newer] }].map((record) => ({
    body: encode({ response: { value: { ALL_RECORDS: [record] } } }),
  }));
  await commands.answerRequests(controller, ...answers);
  const sending = press(review, 'SUBMIT');
  await acknowledge('Changed meanwhile');
  await sending;
  expect(await sent('unit_versions')).toEqual([[{ consumable_unit_data_id: 1, VERSION: 'v1' }]]);
  expect(refresh).toHaveBeenCalledOnce();
});

it('nothing can be entered during a save, and a lost one keeps all changes', async () => {
  draw(entry, 'Approved', unit(1, 'Car 1'), unit(2, 'Car 2'));
  const change = async (index: number, plate: string) => {
    await userEvent.fill(cell('plate', index), plate);
    await userEvent.tab();
  };
  await change(0, 'MH 8');
  // The request is lost, so there is neither success nor refusal. The table has to be unlocked
  // without a reload, which the next change proves by entering a plate in the other row.
  await commands.answerRequests(controller, { drop: true });
  await press(entry, 'SUBMIT');
  await acknowledge('No answer has arrived');
  await change(1, 'MH 9');
  expect(serviceStore.CONSUMABLE_MODEL_DATA).toMatchObject({
    1: { plate: 'MH 8' },
    2: { plate: 'MH 9' },
  });
  const body = encode({ response: { value: { ALL_RECORDS: [{ responseCode: 'SUCCESS' }] } } });
  // The answer is held back so that the table can be examined while the save is under way.
  await commands.answerRequests(controller, { body, held: true });
  const saved = press(entry, 'SUBMIT');
  // Nothing is awaited after the press, so the lock must be in place by the time the call returns
  // its promise.
  expect(cell('plate', 0).matches('[inert] *')).toBe(true);
  await commands.releaseAnswers(controller);
  await saved;
  // The success dialog is still open here, so the changes are forgotten when the answer arrives
  // and not when the user presses OK.
  expect(serviceStore.CONSUMABLE_MODEL_DATA).toEqual({});
});

it('a late answer to a save leaves the units of another service alone', async () => {
  draw(entry, 'Approved', unit(1, 'Car 1'));
  await userEvent.click(cell('is_active', 0));
  // Off and on again leaves the table as it was, but unit 1 stays in the model. Without that entry
  // the press would end with "No data to save".
  await userEvent.click(cell('is_active', 0));
  const record = { responseCode: 'SUCCESS', message: 'Sent' };
  const body = encode({ response: { value: { ALL_RECORDS: [record] } } });
  await commands.answerRequests(controller, { body, held: true });
  const saved = press(entry, 'SUBMIT');
  // Another consignee is chosen while the answer is pending. The fields of the service then differ
  // from those kept at the start of the save, so OK neither refreshes the widget nor hides the
  // button of the new table.
  serviceStore.SELECTED_CONSIGNEE_ID = 'U2';
  draw(entry, 'Approved', unit(2, 'Car 1'));
  await commands.releaseAnswers(controller);
  await saved;
  await acknowledge('Sent');
  expect(refresh).not.toHaveBeenCalled();
  expect(shownButtons()).toBe(1);
});

it('scripts of the server reach the grid, and the conversion of the screen that is open', () => {
  const globals = globalThis as unknown as Record<string, (given: unknown) => unknown>;
  const workspace = vi.spyOn(workspaceMetadata, 'getCurrentWorkspaceId');
  draw(entry, 'Approved', unit(1, 'Car 1'));
  // The script passes an element around the table. The grid still finds the table inside it, and
  // the widget's id on an ancestor.
  globals.callditableGrid?.({ elem: document.querySelector('main') });
  expect(globalThis.editableGrid).toMatchObject({ widgetId: entry, formValid: true });
  expect(globals.getElementValue?.(cell('plate', 0))).toBe('MH 1');
  // This entry has no column values, so the seller's conversion gives an empty object for them.
  // The open workspace decides which conversion runs: the consignee's gives three fields, the
  // seller's five.
  const model = { 1: { slot: 'Car 1', is_approved: true, is_active: true } };
  const review = { consumable_unit_data_id: '1', is_approved: 'true', slot: 'Car 1' };
  workspace.mockReturnValue('CONSIGNEE_CONSUMABLE_IDENTITY_WS');
  expect(globals.convertDatatoArrayofObjects?.(model)).toEqual([review]);
  workspace.mockReturnValue('CONSUMABLE_IDENTITY_WS');
  expect(globals.convertDatatoArrayofObjects?.(model)).toEqual([
    { ...review, is_active: 'true', consumable_unit_fields_data: {} },
  ]);
  // The unit screens offer no conversion for this workspace, so only the number of rows is
  // checked.
  workspace.mockReturnValue('FIRM_WS');
  expect(globals.convertDatatoArrayofObjects?.(model)).toHaveLength(1);
  workspace.mockRestore();
});
