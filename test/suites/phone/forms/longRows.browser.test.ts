import { expect, onTestFinished, test, vi } from 'vitest';
import { VFLR } from '#core/registries/handlerRegistries';
import { FormExportManager } from '#forms/export/formExportManager';
import { VFEC } from '#forms/formEvents';
import type { FormConfig, FormManager } from '#forms/manager/formManager';
import { patient } from '#forms/manager/scriptListeners';
import { $ } from '#kit/document/jquery';
import { FormCmpManager } from '#phone/forms/cmpManager';
import { form, item, mandatory, rows, table } from '#server/builders/forms';
import { openMarket } from '../../../market/market';
import { newFormId, openForm } from '../../forms/stage';
import './driver';

const count = 60;
const goods = Array.from({ length: count }, (_, index) => `Chair ${index}`);

/** Opens a form with more rows than it draws at once. */
async function openRows(repeat = rows, formId = newFormId(), config: FormConfig = {}) {
  const rowsId = newFormId();
  const row = form(rowsId, [mandatory('GOODS', 'TEXT'), item('NOTE', 'TEXT')]);
  await openMarket({ forms: [form(formId, [repeat(row, count)]), row] });
  const manager = await openForm({
    formId,
    modelData: { [rowsId]: { GOODS: [...goods] } },
    ...config,
  });
  const view = manager.getFormView();
  onTestFinished(() => view.remove());
  const inputs = (itemId: string) => [
    ...view.querySelectorAll<HTMLInputElement>(`input[name="${itemId}"]`),
  ];
  const texts = (itemId: string) => inputs(itemId).map(({ value }) => value);
  return { manager, view, rowsId, inputs, texts };
}

const kinds = [
  ['sub-form', rows],
  ['table', table],
] as const;

test.each(kinds)(
  'the rows of a long %s come by and by, with all that code has done to them',
  async (_kind, repeat) => {
    const listeners = { initialized: patient(() => {}) };
    const { manager, rowsId, inputs, texts } = await openRows(repeat, newFormId(), { listeners });
    expect(texts('GOODS').length).toBeLessThan(count);
    expect(texts('GOODS').at(-1)).toBe(goods.at(-1));

    manager.model.setValue('NOTE', 'Blue', false, 40, rowsId);
    manager.model.setValue('NOTE', 'Red', false, 41, rowsId);
    manager.clearValues(['NOTE'], false, 41, rowsId);
    manager.setEnabledFields(['NOTE'], false, 42, rowsId);
    expect(manager.model.getValue('NOTE', 41, rowsId)).toBeNull();
    expect(texts('GOODS').length).toBeLessThan(count);
    manager.removeAt(30, rowsId);

    const left = goods.filter((_one, index) => index !== 30);
    await expect.poll(() => texts('GOODS')).toEqual(left);
    expect(texts('NOTE').flatMap((text, index) => (text ? [[index, text]] : []))).toEqual([
      [39, 'Blue'],
    ]);
    expect(inputs('NOTE').flatMap(({ disabled }, index) => (disabled ? index : []))).toEqual([41]);
    manager.clearValues(['GOODS', 'NOTE'], true, 39, rowsId);
    await expect.poll(() => inputs('NOTE')[39]?.value).toBe('');
    expect(texts('GOODS')).toEqual(left);
  },
);

/** Each lets a function hear that a form is drawn, in a way of the scripts. */
const waysToHear: [string, (formId: string, hear: (form: FormManager) => void) => FormConfig][] = [
  [
    'listener class',
    (formId, hear) => {
      class Listener {
        constructor(private readonly given: { fm: FormManager }) {}

        registerHandlers(): void {
          this.given.fm.registerHandler(VFEC.POST_FORM_RENDERER, hear);
        }
      }
      VFLR.registerListener(formId, Listener);
      return {};
    },
  ],
  ['event', (_formId, hear) => ({ listeners: { initialized: hear } })],
];

test.each(waysToHear)(
  'a script that hears of a drawn form by its %s finds all fields of a long one',
  async (_way, prepare) => {
    const found: number[] = [];
    const formId = newFormId();
    const config = prepare(formId, ({ wrapperPanel }) => {
      const view = wrapperPanel as HTMLElement;
      found.push(view.querySelectorAll('input[name="GOODS"]').length);
    });
    await openRows(rows, formId, config);
    expect(found).toEqual([count]);
  },
);

test('the export of a long form takes in the rows that are not drawn yet', async () => {
  const exported = vi.spyOn(FormExportManager.prototype, 'formExport').mockReturnValue();
  onTestFinished(() => exported.mockRestore());
  const { manager, rowsId } = await openRows();
  manager.exportForForms('PDF');
  const record = () => exported.mock.calls[0]?.[1]?.SVC[`${rowsId}|||GOODS`]?.screenViewData;
  await expect.poll(record).toBe(goods.join(', '));
});

test('the check of a long form finds a fault in a row that is not drawn yet', async () => {
  const { manager, rowsId, inputs } = await openRows();
  manager.model.setValue('GOODS', '', false, 45, rowsId);
  expect(manager.isFormValid()).toBe(false);
  const isMarked = (input: HTMLInputElement) => input.ariaInvalid === 'true';
  expect(inputs('GOODS').flatMap((input, index) => (isMarked(input) ? index : []))).toEqual([45]);
});

test('the next row is there before the user goes on to it', async () => {
  const { inputs } = await openRows();
  const drawn = inputs('GOODS').length;
  inputs('NOTE').at(-2)?.focus();
  expect(inputs('GOODS').length).toBe(drawn + 1);
});

test.each(kinds)('a long %s that closes builds no more rows', async (_kind, repeat) => {
  const { view } = await openRows(repeat);
  $(view).remove();
  const draw = vi.spyOn(FormCmpManager.prototype, 'renderChildItems');
  onTestFinished(() => draw.mockRestore());
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(draw).not.toHaveBeenCalled();
});
