/*
 * Checks the way from a form id to the finished form that the manager receives. The registry's
 * loader is replaced by one that only notes each request, so a test decides when, in what order
 * and with what an answer comes. Creating the renderer starts the loading at once; the tests then
 * answer and look at the callback, the error window or the options sent to drawn fields.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { showErrorWin } from '#core/dialogs/errorWindow';
import { LOGGER } from '#core/log/logger';
import type { FormDefinition } from '../contract/definition';
import type { ProcessedForm, PushedForm } from '../contract/itemConfig';
import type { FormManager } from '../manager/formManager';
import { VFR } from './definitionRegistry';
import { item, itemsOf, liveForm } from './fixtures';
import { FormRenderer } from './formRenderer';

vi.mock('#core/dialogs/errorWindow');

let asked: { formId: string; handle(definition?: FormDefinition): void }[];

beforeEach(() => {
  asked = [];
  vi.clearAllMocks();
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  // This is set again before each test, as one test replaces it with a loader that answers at
  // once.
  vi.spyOn(VFR, 'getFormMetadata').mockImplementation((formId, handle) => {
    asked.push({ formId, handle });
  });
});

/**
 * Without a definition the answer is undefined, which stands for a form that did not come. An id
 * that was not requested is passed over silently.
 */
function answer(formId: string, definition?: Partial<FormDefinition>): void {
  asked.find((one) => one.formId === formId)?.handle(definition && { formId, ...definition });
}

function render(members?: Partial<FormManager>, pushed?: PushedForm) {
  const { manager } = liveForm(members);
  const callback = vi.fn<(form: ProcessedForm) => void>();
  new FormRenderer(manager, callback, pushed);
  return { manager, callback };
}

const subForms = (...ids: string[]) => ({ children: ids.map((id) => item(id, 'FORM')) });
const cities = [{ rawKey: 'PN', rawValue: 'Pune' }];

test('hands the manager the form once all its sub-forms have come, each asked for once', () => {
  const { manager, callback } = render({ mode: 'edit' });
  const texts = { formTitle: 'T', formDesc: 'D', formLogo: 'logo.png', bundleKey: 'shop' };
  const layoutConf = { layout: 'table', totalColumns: 2 };
  const set = item('SET', 'FIELD-SET', subForms('B', 'A'));
  answer('MAIN', { ...texts, ...layoutConf, children: [item('A', 'FORM'), set] });
  // B names its outer form MAIN, which must not be asked for again. C is requested here, so the
  // answer for A, which names C too, adds no request.
  answer('B', subForms('C', 'MAIN'));
  answer('A', subForms('C'));
  expect(callback).not.toHaveBeenCalled();
  answer('C', { children: [item('NAME')] });
  expect(asked.map(({ formId }) => formId)).toEqual(['MAIN', 'A', 'B', 'C']);
  expect(callback.mock.contexts).toEqual([manager]);
  const [[{ formData, ...rest }]] = callback.mock.calls as [[ProcessedForm]];
  // `toStrictEqual` would also reject a key `formConfig` with the value undefined. That key
  // belongs to pushed forms only.
  expect(rest).toStrictEqual({ ...texts, layoutConf });
  expect(itemsOf(formData).NAME).toMatchObject({ formId: 'C', xtype: 'wux-textfield' });
});

test('with all definitions at hand the form is handed over once, from the constructor', () => {
  const held: Record<string, object> = { MAIN: subForms('A', 'B'), A: subForms('B') };
  // The answer comes inside the request itself. B is named by both MAIN and A, yet three requests
  // are enough: MAIN, A and B.
  vi.mocked(VFR.getFormMetadata).mockImplementation((formId, handle) =>
    handle({ formId, ...held[formId] }),
  );
  expect(render().callback).toHaveBeenCalledOnce();
  expect(VFR.getFormMetadata).toHaveBeenCalledTimes(3);
});

test('a form that lacks some of its parts is not built, and shows one error', () => {
  const { callback } = render();
  answer('MAIN', subForms('A', 'B', 'C'));
  answer('A');
  answer('B');
  answer('C', {});
  expect(callback).not.toHaveBeenCalled();
  expect(showErrorWin).toHaveBeenCalledOnce();
});

test.each([{}, undefined])('a form that was closed meanwhile ignores the answer %j', (given) => {
  const { manager, callback } = render();
  Object.assign(manager, { hasEnded: true });
  answer('MAIN', given);
  expect(callback).not.toHaveBeenCalled();
  expect(showErrorWin).not.toHaveBeenCalled();
});

test('a pushed form has its own id and mode, also when it names no mode', () => {
  const formConfig = { formId: 'MORE' };
  const { callback } = render({ mode: 'edit' }, formConfig);
  answer('MORE', { children: [item('A')] });
  // The mode is read from the pushed configuration alone, so the manager's 'edit' does not reach
  // the item, which falls back to 'view'. MAIN becomes the parent because the two form ids differ.
  expect(callback.mock.calls[0]?.[0]).toMatchObject({
    formConfig,
    formData: { formId: 'MORE', parentformId: 'MAIN', children: [{ mode: 'view' }] },
  });
});

test('the designer brings its own definition, but in the mode "edit" it asks for one', () => {
  const additionalData = { CITY: [], PORT: cities };
  const children = [item('CITY', 'COMBO'), item('PORT', 'COMBO')];
  const designer = {
    designerMode: true,
    formMetaData: JSON.stringify({ additionalData, children }),
    additionalConfig: { CITY: cities },
  };
  const { callback } = render({ ...designer, mode: 'view' });
  // CITY is empty in the definition and gets its list from `additionalConfig`, which wins. PORT
  // keeps the list of the definition.
  expect(callback.mock.calls[0]?.[0].formData.children).toMatchObject([
    { addData: cities },
    { addData: cities },
  ]);
  expect(asked).toEqual([]);
  expect(render({ ...designer, mode: 'edit' }).callback).not.toHaveBeenCalled();
  expect(asked).toHaveLength(1);
});

test.each([
  ['none before the form is drawn', false, '', {}, []],
  ['a plain field', true, '', {}, [[]]],
  ['each row', true, '1', {}, [0, 1, 2].map((index) => [index, 'ROWS'])],
  ['none where the rows are not drawn', true, '1', null, []],
])('new options go to drawn fields: %s', (_case, isDrawn, initialMultiplicity, field, rows) => {
  const updateComboRawStore = vi.fn();
  const members = { updateComboRawStore, findField: () => field, getNumberOfSubForms: () => 3 };
  render({ ...members, formPanelRendered: isDrawn }, { formId: 'ROWS' });
  // CITY gets one call for a plain field, or one for each of the three rows, with index and form
  // id. PORT has no options and FIXED is not listed as data-driven, so neither may cause a call.
  answer('ROWS', {
    initialMultiplicity,
    addDataDrivenItems: ['CITY', 'PORT'],
    additionalData: { CITY: cities, PORT: [], FIXED: cities },
  });
  expect(updateComboRawStore.mock.calls).toEqual(
    rows.map((row) => ['CITY', ['PN'], ['Pune'], ...row]),
  );
});
