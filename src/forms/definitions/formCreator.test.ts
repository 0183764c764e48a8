/*
 * Checks how a form creator turns nested definitions into component configurations, and how little
 * later creators of the same live form repeat. A helper builds a whole form around a fresh
 * manager, indexes the result by item id, and hands out further creators. These share one item
 * tree, because the tree is looked up by the manager object. The spy on the screen view shows
 * which items were resolved anew, since an item is reported when it enters the tree.
 */
import { describe, expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { VRB } from '#core/texts/resourceBundle';
import type { FormMode, ItemDefinition } from '../contract/definition';
import type { ItemConfig, ItemOverrides } from '../contract/itemConfig';
import { VFR } from './definitionRegistry';
import { item, itemsOf, liveForm } from './fixtures';
import { type CreatorConfig, FormCreator } from './formCreator';

function build(metadata: ItemDefinition, more?: Partial<CreatorConfig>) {
  const { services, reports } = liveForm();
  // Each call makes a new creator for the same manager. Its own settings win over those that were
  // given to `build`.
  const creator = (config?: Partial<CreatorConfig>) =>
    new FormCreator({ ...services, formId: 'MAIN', ...more, ...config });
  const form = creator({ metadata }).getForm();
  return { form, items: itemsOf(form), creator, reports, screenView: services.screenView };
}

const resolved = (one: ItemOverrides, more?: Partial<CreatorConfig>) =>
  build({ children: [one] }, more).form.children?.[0];

const cities = [{ rawKey: 'PN', rawValue: 'Pune' }];
const ports = [{ rawKey: 'KO', rawValue: 'Kochi' }];

describe('an item', () => {
  // The order of precedence is the item's own mode, the form's mode as text, the entry for the
  // item's form id, `global`, and at last 'view'. `editableInd` counts only while the form has no
  // mode at all, so the last row gives 'view' although the item is marked as editable.
  test.each<[FormMode | undefined, ItemOverrides, string]>([
    [undefined, {}, 'view'],
    [undefined, { editableInd: 'Y' }, 'edit'],
    [undefined, { editableInd: 'Y', mode: 'view' }, 'view'],
    ['view', { editableInd: 'Y' }, 'view'],
    ['edit', {}, 'edit'],
    ['edit', { mode: 'view' }, 'view'],
    [{ MAIN: 'edit', global: 'view' }, {}, 'edit'],
    [{ OTHER: 'view', global: 'edit' }, {}, 'edit'],
    [{ OTHER: 'edit' }, { editableInd: 'Y' }, 'view'],
  ])('in a form of the mode %j, with %j, is in the mode %s', (mode, own, expected) => {
    expect(resolved({ ...item('A'), ...own }, { mode })?.mode).toBe(expected);
  });

  test.each([
    ['TEXT', 'wux-staticfield', 'wux-textfield'],
    ['INDPNDNT_LKUP', 'wux-emptycell', 'wux-lookup'],
    ['FORM', 'wux-lazzyformpanel', 'wux-lazzyformpanel'],
    ['form', 'wux-lazzyformpanel', 'wux-lazzyformpanel'],
    ['text', undefined, undefined],
  ])('of the type %s is shown by %s and edited by %s', (type, ...expected) => {
    const types = (['view', 'edit'] as const).map(
      (mode) => resolved(item('A', type), { mode })?.xtype,
    );
    expect(types).toEqual(expected);
  });

  // The second row ends with a single space: there was no class before and 'INLINE' adds none, but
  // the separator is still written. The class goes into the item that was passed in, so the test
  // reads it from there.
  test.each<[ItemOverrides, string | undefined, string | undefined]>([
    [
      { itemType: 'TEXT', labelAlignType: 'left', itemCls: 'a' },
      undefined,
      'a wux-labelalign-left',
    ],
    [{ itemType: 'TEXT', labelAlignType: 'INLINE' }, undefined, ' '],
    [{ itemType: 'BUTTON', labelAlignType: 'left' }, undefined, undefined],
    [{ formInd: 'Y' }, 'top', undefined],
    [{ itemType: 'TABPANEL' }, '', undefined],
    [{ itemType: 'DESIGNER_PANEL', labelAlignType: 'right' }, 'right', undefined],
  ])('%j hands on the alignment %j and has the classes %j', (one, alignment, classes) => {
    expect(build({}).creator().getLabelAlignType(one)).toBe(alignment);
    expect(one.itemCls).toBe(classes);
  });

  // A text for the item id beats the rules on type and length, which is why the amount PIN still
  // has a hint. A maximum of 1000 counts as no limit and a minimum of '0' as none, so neither adds
  // words.
  test.each<[ItemDefinition, string]>([
    [{ itemId: 'PIN', bundleKey: 'shop', itemType: 'AMOUNT' }, 'Six digits'],
    [{ itemId: 'PIN', bundleKey: 'unknown' }, 'Digits'],
    [{ itemType: 'AMOUNT', minLength: 3 }, ''],
    [{ itemType: 'DATE' }, 'Fill the date in format DD/MM/YYYY'],
    [
      { vType: 'NUMBER', minLength: '3', maxLength: '1000' },
      'NUMBERminimum of 3 characters required',
    ],
    [{ minLength: '0', maxLength: 40 }, 'maximum of 40 characters allowed'],
    [{ minLength: '', maxLength: '' }, ''],
  ])('%j has the hint %j', (own, hint) => {
    VRB.addBundle('shop', { FBL_PIN: 'Six digits' });
    VRB.addBundle(VRB.getFWBundleKey(), { FBL_PIN: 'Digits' });
    expect(resolved(item('A', 'TEXT', own))?.formatLabel).toBe(hint);
  });
});

test('overrides change mode, alignment and hint, but neither the component type nor the definition', () => {
  const A = { xtype: 'wux-button', mode: 'view', labelAlignType: 'left', maxLength: 5 } as const;
  // Overrides of a form are found by its form id, so HOME takes those under ADDRESS, and the entry
  // HOME has no effect.
  const preInitConfig = { A, ADDRESS: { mode: 'view' }, HOME: { plainLbl: 'No' } } as const;
  const home = item('HOME', 'FORM', { formId: 'ADDRESS', children: [item('STREET')] });
  const definition = { children: [item('A'), item('B'), home] };
  const before = structuredClone(definition);
  const { items } = build(definition, { mode: 'edit', preInitConfig });
  expect(items.A).toMatchObject({
    xtype: 'wux-staticfield',
    itemCls: ' wux-labelalign-left',
    formatLabel: 'maximum of 5 characters allowed',
  });
  // The type is removed from the override record itself, not just ignored.
  expect(A).not.toHaveProperty('xtype');
  expect([items.B?.mode, items.STREET?.mode]).toEqual(['edit', 'view']);
  expect(items.HOME?.plainLbl).toBeUndefined();
  expect(definition).toEqual(before);
});

describe('sub-forms', () => {
  // This runs while the tests are collected, so the definition is registered before the first test
  // of the file starts.
  VFR.addFormDef('ADDRESS', {
    formId: 'ADDRESS',
    bundleKey: 'places',
    totalColumns: 2,
    initialMultiplicity: '1',
    visibleInd: 'Y',
    jsonConf: '{}',
    additionalData: { PORT: ports },
    children: [item('PORT', 'COMBO'), item('TOWN', 'COMBO')],
  });
  const main = { bundleKey: 'shop', labelAlignType: 'TOP', additionalData: { TOWN: cities } };

  test('an item takes form id, bundle, alignment and options from the nearest form', () => {
    const set = item('SET', 'FIELD-SET', { children: [item('TOWN', 'COMBO', { formId: 'OLD' })] });
    const inner = item('INNER', 'FORM', {
      bundleKey: 'inner',
      labelAlignType: 'INLINE',
      children: [set, item('OWN', 'TEXT', { bundleKey: 'own', labelAlignType: 'left' })],
    });
    // Only INNER has an entry, so TOWN can be edited, while A, whose form is MAIN, falls back to
    // 'view'.
    const mode = { INNER: 'edit' } as const;
    const { form, items } = build({ ...main, children: [item('A'), inner] }, { mode });
    expect(form).toMatchObject({ formId: 'MAIN', xtype: 'wux-lazzyformpanel' });
    expect(items).toMatchObject({
      A: { formId: 'MAIN', bundleKey: 'shop', labelAlignType: 'TOP', mode: 'view' },
      INNER: { formId: 'INNER', parentformId: 'MAIN' },
      TOWN: { formId: 'INNER', bundleKey: 'inner', labelAlignType: 'INLINE', mode: 'edit' },
      OWN: { bundleKey: 'own', labelAlignType: 'left' },
    });
    // INNER brings its own children but no option lists, so it receives those of MAIN, and TOWN
    // finds the cities there.
    expect(items.TOWN?.addData).toEqual(cities);
  });

  test('one without children takes its definition, and keeps what it says about itself', () => {
    const own = { formId: 'ADDRESS', visibleInd: 'N', initialMultiplicity: '' } as const;
    const { items } = build({
      ...main,
      children: [item('HOME', 'FORM', { ...own, children: [] })],
    });
    // The children come from the registered definition, and the option lists with them. PORT finds
    // its ports, but TOWN gets none of MAIN's cities, unlike in a form that brings its own
    // children.
    expect(items).toMatchObject({
      HOME: { visibleInd: 'N', initialMultiplicity: '1', totalColumns: 2, jsonConf: '{}' },
      PORT: { formId: 'ADDRESS', bundleKey: 'places', addData: ports },
      TOWN: { addData: undefined },
    });
  });

  test('a table of rows takes the fields of the form that it names, but not its columns', () => {
    const { items } = build({ children: [item('LINES', 'MULTI_FORM', { widgetId: 'ADDRESS' })] });
    expect(items.LINES).toMatchObject({ xtype: 'vq-multiform', formId: 'ADDRESS' });
    expect(items.LINES?.totalColumns).toBeUndefined();
    expect(items.PORT).toMatchObject({ formId: 'ADDRESS', addData: ports });
  });

  test('a form that holds itself is cut off there, but may stand twice side by side', () => {
    const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
    VFR.addFormDef('LOOP', { formId: 'LOOP', children: [item('A'), item('LOOP', 'FORM')] });
    const children = ['FIRST', 'SECOND'].map((id) => item(id, 'FORM', { formId: 'LOOP' }));
    const shape = (one: ItemConfig): unknown => one.children?.map(shape) ?? one.itemId;
    // The inner LOOP has LOOP among the forms around it, so it stays without children and is shown
    // by its id. SECOND is opened again, because only enclosing forms are compared, not siblings.
    expect(shape(build({ children }).form)).toEqual([
      ['A', 'LOOP'],
      ['A', 'LOOP'],
    ]);
    expect(error).toHaveBeenCalledWith(expect.stringContaining('holds itself'), 'LOOP');
  });

  test('the screen view lists them in the order of the screen', () => {
    const outer = item('OUTER', 'FORM', { children: [item('ADDRESS', 'FORM')] });
    const { screenView } = build({ children: [outer, item('A')] });
    // Items are reported in a separate walk after the whole tree is resolved, each container
    // before its children. `toMatchObject` compares arrays by position, so the order of the ids is
    // checked too.
    expect(screenView.getFormScreenView()).toMatchObject({
      formIds: ['MAIN', 'OUTER', 'ADDRESS'],
      SVC: {
        MAIN: { childItem: ['OUTER', 'MAIN|||A'] },
        'ADDRESS|||PORT': { bundleKey: 'places' },
      },
    });
  });
});

describe('a later creator', () => {
  test('resolves nothing again in a form of 300 items in 30 containers', () => {
    const fields = (set: number) => Array.from({ length: 10 }, (_, n) => item(`F_${set}_${n}`));
    const sets = Array.from({ length: 30 }, (_, n) =>
      item(`SET_${n}`, 'FIELD-SET', { children: fields(n) }),
    );
    // The overrides of an item are looked up each time that it is resolved.
    const lookUp = vi.fn();
    // The answer is undefined for each id, so nothing is overridden and only the look-ups are
    // counted.
    const preInitConfig = new Proxy({}, { get: (_overrides, id) => lookUp(id) });
    const { form, creator, reports } = build({ children: sets }, { preInitConfig });
    const draw = (metadata: ItemConfig): ItemConfig[] =>
      creator({ metadata })
        .getFormFields()
        .flatMap((child) => (child.children ? draw(child) : child));
    expect([draw(form).length, draw(form).length]).toEqual([300, 300]);
    // One form, 30 containers and 300 fields make 331. The two drawings add nothing, since their
    // items already carry this manager and are returned as they are.
    expect(lookUp).toHaveBeenCalledTimes(331);
    expect(reports).toHaveBeenCalledTimes(331);
  });

  test('gives each row copies of its own, which know their row', () => {
    const rows = item('ROWS', 'FORM', { initialMultiplicity: 2, children: [item('QTY')] });
    const { items, creator } = build({ children: [rows] });
    const fieldOfRow = (index: number) =>
      creator({ formId: 'ROWS', multiInd: true, multiFormId: 'ROWS', index }).getFormFields()[0];
    expect([fieldOfRow(0), fieldOfRow(1)]).toMatchObject(
      [0, 1].map((index) => ({ itemId: 'QTY', multiInd: true, multiFormId: 'ROWS', index })),
    );
    // The row is written to the copy only. On the shared configuration, row 1 would overwrite row
    // 0.
    expect(items.QTY).not.toHaveProperty('index');
  });

  test('resolves an added tab once, however often the tabs are drawn', () => {
    const first = item('FIRST', 'FORM', { children: [item('A')] });
    const tabs = item('TABS', 'TABPANEL', { children: [first] });
    const { items, creator, reports } = build({ bundleKey: 'shop', children: [tabs] });
    const added = item('ADDED', 'form', { children: [item('B')] });
    // FIRST is already a configuration, while the added tab is still a plain definition. Both
    // creators must get the same `added` object, because the tree remembers definitions by
    // identity.
    const metadata = { children: [...(items.TABS?.children ?? []), added] };
    reports.mockClear();
    creator({ metadata }).getFormFields();
    expect(creator({ metadata }).getFormFields()[1]).toMatchObject({
      parentformId: 'MAIN',
      children: [{ formId: 'ADDED', bundleKey: 'shop', xtype: 'wux-staticfield' }],
    });
    expect(reports.mock.calls.map(([{ itemId }]) => itemId)).toEqual(['ADDED', 'B']);
  });
});

test('the first creator builds the whole form also when only its fields are asked for', () => {
  const { services, reports } = liveForm();
  const metadata = { children: [item('A'), item('B')] };
  const creator = new FormCreator({ ...services, formId: 'MAIN', metadata });
  // The tree holds no form yet, so this call builds all of it, including MAIN itself. The next
  // call finds the configurations that were kept for the same raw children.
  creator.getFormFields();
  expect(creator.getFormFields().map(({ itemId }) => itemId)).toEqual(['A', 'B']);
  expect(reports.mock.calls.map(([{ itemId }]) => itemId)).toEqual(['MAIN', 'A', 'B']);
});
