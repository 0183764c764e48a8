/*
 * Drives a table of repeated rows on the phone with real taps and keys, and compares what the
 * fields show, what the model holds and which windows are open. Most tests start from openTable,
 * which opens one outer form around the table and returns helpers bound to that form's manager. A
 * row's "More" button opens a second form, MF_MRE_FRM, with a manager of its own. Edits there
 * reach the table's model only through Save, so many checks look at the model both before and
 * after it.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { FormConfig } from '#forms/manager/formManager';
import { form, group, item, mandatory, subForm, table } from '#server/builders/forms';
import { answerDialog, usePlainDialogs } from '../forms/plainDialogs';
import { openMarket } from '../market/market';
import { buttonOf, openIds, untilOpen } from '../suites/forms/containerStage';
import { newFormId, openForm } from '../suites/forms/stage';
import { phone } from '../suites/phone/forms/driver';
import '#kit/styles/styles';
import { formOf, openFirst } from './fixtures';

/**
 * records('Chair') gives [{ ITEM: 'Chair', NOTE: '' }]. The empty NOTE has to be there because the
 * toEqual checks compare whole records.
 */
const records = (...goods: string[]) => goods.map((ITEM) => ({ ITEM, NOTE: '' }));

/** Opens a table with the column ITEM, which is mandatory. NOTE only shows under "More". */
async function openTable(stored?: unknown, config: FormConfig = {}, properties = {}) {
  // rowsId has two roles: it is the id of the row form, and the key under which the model holds
  // the rows.
  const [formId, rowsId] = [newFormId(), newFormId()];
  const row = form(rowsId, [
    mandatory('ITEM', 'TEXT', { plainLbl: 'Item' }),
    item('NOTE', 'TEXT', { plainLbl: 'Note' }),
  ]);
  const settings = { dsKeyColumnId: 'ITEM', minLength: '1', maxLength: '2', plainLbl: 'Line' };
  // The given properties are spread last and so win over the settings. The label test passes an
  // empty dsKeyColumnId this way, and then finds NOTE in the rows themselves.
  const lines = table(row, 2, { ...settings, ...properties });
  const market = await openMarket({ forms: [form(formId, [lines]), row] });
  // Without stored rows the table starts with the two empty rows asked for above. A config with
  // its own modelData would replace the rows given here, since it is spread last.
  const manager = await openForm({ formId, modelData: { [rowsId]: stored }, ...config });
  const view = page.elementLocator(manager.getFormView());
  const itemAt = (index: number) => phone.field(manager, 'ITEM', index);
  // The number of rows is asked for on each call, so shown() and marks() follow rows that have
  // come or gone since the table was opened. No number counts as zero and gives an empty list.
  const eachRow = <Seen>(look: (index: number) => Seen) =>
    Array.from({ length: manager.getNumberOfSubForms(rowsId) ?? 0 }, (_, index) => look(index));
  const tap = (name: string, index = 0) => view.getByRole('button', { name }).nth(index).click();
  return {
    market,
    manager,
    rowsId,
    view,
    itemAt,
    tap,
    shown: () => eachRow((index) => itemAt(index).shown()),
    marks: () => eachRow((index) => itemAt(index).message() !== ''),
    data: () => manager.model.getValue(rowsId),
    // Returns the manager of the opened window. Its fields must be looked up through that manager,
    // not through the table's, which has an ITEM of its own in each row.
    async more(index: number) {
      await tap('More', index);
      return (await untilOpen('MF_MRE_FRM')).form;
    },
  };
}

const save = () => userEvent.click(buttonOf(phone, 'Save'));

test('rows are added and removed by their buttons, never by Enter', async () => {
  const { itemAt, tap, shown, data, view, rowsId } = await openTable(records('Chair', 'Lamp'));
  await userEvent.type(itemAt(0).control(), '{Enter}');
  expect(shown()).toEqual(['Chair', 'Lamp']);

  await tap('Add Next');
  await itemAt(2).enter('Desk');
  // Taking out Lamp moves Desk from index 2 to 1. The checks below find it under its new place in
  // both countings: the group is named from one, "2", while the id suffix and data-item-index
  // count from zero.
  await tap('Remove', 1);
  expect(shown()).toEqual(['Chair', 'Desk']);
  const inSecond = view.getByRole('group', { name: '2' }).getByRole('textbox');
  expect(inSecond.element()).toHaveProperty('value', 'Desk');
  expect(data()).toEqual(records('Chair', 'Desk'));
  const second = `.multiform-row[data-item-id="${rowsId}_1"][data-item-index="1"] input`;
  expect(view.element().querySelector(second)).toHaveValue('Desk');

  // The last row goes first, so index 0 is still right for the other one. With no row left the
  // model holds an empty list, not undefined.
  await tap('Remove', 1);
  await tap('Remove', 0);
  expect([shown(), data()]).toEqual([[], []]);
});

test('a double tap removes one row only', async () => {
  const { view, shown } = await openTable(records('Chair', 'Lamp', 'Desk'));
  // After the first click the next row moves up, and its own button may then lie under the second
  // click. If that click counted too, Lamp would also go and only Desk would be left.
  await view.getByRole('button', { name: 'Remove' }).first().dblClick();
  expect(shown()).toEqual(['Lamp', 'Desk']);
});

test('"More" works on a copy of the row, which only a valid form writes back', async () => {
  const { manager, more, shown, data } = await openTable(records('Chair', 'Desk'));
  const details = await more(1);
  const field = phone.field(details, 'ITEM');
  expect([phone.containers()[0]?.title(), field.shown()]).toEqual(['Line', 'Desk']);
  // ITEM is mandatory, so Save must refuse the empty text: the window stays, the field gets a
  // message, and neither the row nor dataChanged shows a trace of the edit.
  await field.enter('');
  await save();
  expect(openIds()).toEqual(['MF_MRE_FRM']);
  expect(field.message()).not.toBe('');
  expect([data(), manager.model.dataChanged]).toEqual([records('Chair', 'Desk'), false]);

  await field.enter('Table');
  await phone.field(details, 'NOTE').enter('Oak');
  await save();
  const saved = [...records('Chair'), { ITEM: 'Table', NOTE: 'Oak' }];
  expect([openIds(), shown(), data()]).toEqual([[], ['Chair', 'Table'], saved]);
  expect(manager.model.dataChanged).toBe(true);

  usePlainDialogs();
  // A function, not an element, because each pass of the loop opens a new window with a new cross.
  const cross = () => document.querySelector('.flaticon-modal-close') as Element;
  for (const leave of [cross, () => buttonOf(phone, 'Cancel')]) {
    await phone.field(await more(1), 'ITEM').enter('X');
    await userEvent.click(leave());
    await answerDialog('Leave the form?');
    expect([openIds(), shown(), data()]).toEqual([[], ['Chair', 'Table'], saved]);
  }
});

test('"More" keeps to its row when others go, and closes with it', async () => {
  // Here the rows are stored by column, one list for each item, and they are read back in that
  // same shape.
  const stored = { ITEM: ['Chair', 'Lamp', 'Desk'] };
  const { manager, rowsId, more, data } = await openTable(stored);
  const field = phone.field(await more(1), 'ITEM');
  expect(field.shown()).toBe('Lamp');
  await field.enter('Shelf');
  // With Chair gone, Lamp moves from index 1 to 0 while its window is open. Save must follow it
  // there. A window that had kept index 1 would overwrite Desk with Shelf.
  manager.removeAt(0, rowsId);
  await save();
  expect(data()).toMatchObject({ ITEM: ['Shelf', 'Desk'] });

  await more(1);
  // The window belongs to this very row, so it closes at once, without a question. Destroying the
  // manager does the same further down.
  manager.removeAt(1, rowsId);
  expect(openIds()).toEqual([]);
  await more(0);
  manager.destroy();
  expect(openIds()).toEqual([]);
});

test('"More" writes back only what the user has changed, so data that comes meanwhile stays', async () => {
  const { manager, rowsId, more, data } = await openTable(records('Stool'));
  await phone.field(await more(0), 'NOTE').enter('Oak');
  // The window still holds Stool in its copy of ITEM when Chair arrives. Only NOTE was edited, so
  // Save adds Oak to Chair; writing the whole copy back would bring Stool again.
  manager.model.applyModelData({ [rowsId]: records('Chair', 'Lamp') }, true);
  await save();
  expect(data()).toEqual([{ ITEM: 'Chair', NOTE: 'Oak' }, ...records('Lamp')]);
});

test('a form is not valid while a row lacks what only "More" shows, and that row opens', async () => {
  const row = formOf([item('ITEM', 'TEXT'), mandatory('NOTE', 'TEXT')]);
  const { manager } = await openFirst([formOf([table(row, 2, { dsKeyColumnId: 'ITEM' })]), row]);
  // The check itself opens the window of the first row that fails. The first pass fills row 0 with
  // Oak, so the second check gets past it and opens row 1, which takes Brass. The third check
  // finds nothing missing and opens nothing.
  for (const note of ['Oak', 'Brass']) {
    expect(manager.isFormValid()).toBe(false);
    const { form: details } = await untilOpen('MF_MRE_FRM');
    const field = phone.field(details, 'NOTE');
    await expect.poll(() => field.message()).not.toBe('');
    await field.enter(note);
    await save();
  }
  expect([manager.isFormValid(), openIds()]).toEqual([true, []]);
  expect(manager.model.getValue(row.id)).toMatchObject([{ NOTE: 'Oak' }, { NOTE: 'Brass' }]);
});

test('"SAVE" uploads the files that wait under "More", and stays while one is refused', async () => {
  const papers = item('PAPERS', 'UPLOADPANEL', { uploadFileFormats: 'pdf' });
  const row = formOf([item('ITEM', 'TEXT'), papers]);
  const { manager } = await openFirst([formOf([table(row, 1, { dsKeyColumnId: 'ITEM' })]), row]);
  await page.getByRole('button', { name: 'More' }).click();
  const { form: details } = await untilOpen('MF_MRE_FRM');
  // Both names have the ending that the panel allows, so both files can be added. The refusal
  // comes only after Save, and until virus.pdf is removed the window stays open.
  const files = ['a.pdf', 'virus.pdf'].map((name) => new File(['paper'], name));
  await phone.field(details, 'PAPERS').addFiles(...files);
  usePlainDialogs();
  await save();
  await answerDialog('File type not supported');
  expect(openIds()).toEqual(['MF_MRE_FRM']);

  await page.getByRole('button', { name: 'Remove virus.pdf' }).click();
  await save();
  await expect.poll(openIds).toEqual([]);
  expect(manager.model.getValue(row.id)).toMatchObject([{ PAPERS: [{ filename: 'a.pdf' }] }]);
});

test('two taps on "More" before the window has come open one window', async () => {
  const { market, tap } = await openTable(records('Chair', 'Lamp'));
  const { requestScripts } = WUXDOWNLOADMGR;
  const waiting: (() => void)[] = [];
  // Holds back each request for scripts, so that both taps are made before any window can come.
  // The real function is put back before the held calls run, and they run in the order of the
  // taps. The later tap wins: one window opens, and it shows Lamp.
  globalThis.WUXDOWNLOADMGR = {
    requestScripts: (...given) => void waiting.push(() => requestScripts(...given)),
  };
  await tap('More', 0);
  await tap('More', 1);
  globalThis.WUXDOWNLOADMGR = { requestScripts };
  for (const goOn of waiting) goOn();
  const { form: details } = await untilOpen('MF_MRE_FRM');
  await market.untilAnswered();
  expect([openIds().length, phone.field(details, 'ITEM').shown()]).toEqual([1, 'Lamp']);
});

test('a load of data gives one row for each record, and marks no empty row', async () => {
  const { manager, rowsId, shown, marks } = await openTable();
  // This load brings nothing for the table, so its two empty rows stay, and they stay unmarked
  // although ITEM is mandatory. Only the explicit validate() below marks them.
  manager.model.applyModelData({ BUYER: 'City Library' }, true);
  expect(marks()).toEqual([false, false]);
  expect(manager.findField(rowsId)?.validate?.()).toBe(false);
  expect(marks()).toEqual([true, true]);

  // The first load grows the table from two rows to three, the second shrinks it to one. The marks
  // set by validate() must not survive on rows that now hold data.
  for (const goods of [['Desk', 'Shelf', 'Stool'], ['Lamp']]) {
    manager.model.applyModelData({ [rowsId]: records(...goods) }, true);
    expect(shown()).toEqual(goods);
    expect(marks()).not.toContain(true);
  }
});

test('in view mode there is only "More", which shows the row and changes nothing', async () => {
  const { manager, view, more } = await openTable(records('Chair'), { mode: 'view' });
  const buttons = view.getByRole('button').elements();
  expect(buttons.map(({ textContent }) => textContent)).toEqual(['More']);
  const details = await more(0);
  expect(phone.field(details, 'ITEM').shown()).toBe('Chair');
  expect(details.getFormView().querySelector('input')).toBeNull();
  await save();
  expect([openIds(), manager.model.dataChanged]).toEqual([[], false]);
});

test('a phone labels each field, and a wide screen each column', async ({ onTestFinished }) => {
  const { innerWidth, innerHeight } = window;
  onTestFinished(() => page.viewport(innerWidth, innerHeight));
  const { manager, view } = await openTable(records('Chair', 'Lamp'), {}, { dsKeyColumnId: '' });
  // The labels of the other layout may still be in the document, so only visible ones count. On
  // the phone that is one for each of the two rows, on the wide screen a single one above the
  // column.
  const seenLabels = () =>
    view
      .getByText('Note', { exact: true })
      .elements()
      .filter((label) => label.checkVisibility());
  await page.viewport(360, 780);
  expect(seenLabels()).toHaveLength(2);

  await page.viewport(1280, 800);
  const control = phone.field(manager, 'NOTE', 1).control();
  const { left } = control.getBoundingClientRect();
  expect(seenLabels().map((label) => label.getBoundingClientRect().left)).toEqual([left]);
  expect(control).toHaveAccessibleName('Note');
});

test('a table in a tab keeps its rows and its buttons while the tab is shut', async () => {
  const row = formOf([item('ITEM', 'TEXT')]);
  const first = formOf([table(row, 1, { maxLength: '5' })]);
  const second = formOf([item('NOTE', 'TEXT')]);
  const root = formOf([group('TABS', 'TABPANEL', [subForm(first), subForm(second)])]);
  const { manager, field, all } = await openFirst([root, first, second, row]);
  await field('ITEM').enter('Chair');
  // Goes to the other tab and back. Each change is awaited, so the first tab has really been shut
  // before its table is used again.
  for (const { id } of [second, first]) {
    manager.setActiveTab('TABS', id);
    await expect.poll(() => manager.findField('TABS')).toHaveProperty('activeTabId', id);
  }
  await page.getByRole('button', { name: 'Add Next' }).click();
  await field('ITEM', 1).enter('Lamp');
  expect(all('.multiform-table')).toHaveLength(1);
  expect(manager.model.getValue(row.id)).toEqual([{ ITEM: 'Chair' }, { ITEM: 'Lamp' }]);
});
