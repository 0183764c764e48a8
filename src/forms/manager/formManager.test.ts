/*
 * Tests the form manager through its public operations, from its construction to its end. Each
 * test starts a form with the fixtures, either still waiting for its render or already drawn, and
 * compares the recorded calls of the components, the calls of handlers or the content of the
 * model. Most of the cases concern order: what waits for the render, what a newer value replaces,
 * and what still happens once the form has ended.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { VRB } from '#core/texts/resourceBundle';
import type { LazyPanelConfig, WrapperConfig } from '../contract/wrapper';
import { VFEC } from '../formEvents';
import { calls, drawnForm, rowsOf, spy, startForm, takeCalls } from './fixtures';
import type { FormManager } from './formManager';

const fail = () => {
  throw new Error('Business code has failed.');
};

/**
 * Keeps expected errors out of the output, while the spy still counts them.
 */
const watchErrors = () => vi.spyOn(LOGGER, 'error').mockImplementation(() => {});

// A test that fails half-way would otherwise leave its fake timers and its silent logger to the
// next one.
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

describe('construction', () => {
  it('raises "formbeforeinitialize" with a model, but without a form id', () => {
    const seen: unknown[] = [];
    // One event adds two entries, so the expected pair also shows that the event came only once.
    const formbeforeinitialize = (form: FormManager) => seen.push(form.formId, form.getModelData());
    // The listener `initialized` is deliberately no function, and the construction must survive
    // that.
    startForm({ modelData: { A: '1' }, listeners: { formbeforeinitialize, initialized: 'none' } });
    expect(seen).toEqual([undefined, { A: '1' }]);
  });

  it('keeps the settings that it does not read, but lets none replace its own members', () => {
    // The type `object` hides these keys from the compiler. `model` and `focus` collide with
    // members of the manager, while `isEmail` does not and is kept.
    const foreign: object = { model: {}, focus: 'NAME', isEmail: 'Y' };
    const form = startForm({ uData: 7, ...foreign });
    expect(form).toMatchObject({ uData: 7, isEmail: 'Y', focus: expect.any(Function) });
    expect(form.model.getModelData()).toEqual({});
  });

  it('takes overrides and label widths from the PRE_INITIALIZE handler', () => {
    // The handler's result is keyed by item id, except for `labelProposition`, which ends up in
    // `labelFieldPropostion`.
    const overrides = { NAME: { plainLbl: 'Buyer' }, labelProposition: { COL_2: [4, 8] } };
    const form = startForm({
      definition: { children: [{ itemId: 'NAME', itemType: 'TEXT' }] },
      registerHandlers: (form) => form.registerHandler(VFEC.PRE_INITIALIZE, () => overrides),
    });
    expect(form.formData?.children?.[0]?.plainLbl).toBe('Buyer');
    expect(form.labelFieldPropostion).toEqual({ COL_2: [4, 8] });
  });

  // The bundle "missing" is not registered, so the general bundle supplies the title. The bundle
  // "other" exists but lacks the text, and then the title stays as the definition gives it.
  it.each([
    ['own', 'Own title'],
    ['missing', 'General title'],
    ['other', 'TITLE'],
  ])('with the bundle "%s" the title is "%s"', (bundleKey, title) => {
    VRB.addBundle('own', { LBL_TITLE: 'Own title' });
    VRB.addBundle('other', {});
    VRB.addBundle(VRB.getFWBundleKey(), { LBL_TITLE: 'General title' });
    expect(startForm({ definition: { bundleKey, formTitle: 'TITLE' } }).formTitle).toBe(title);
  });

  it('without a form id it has a view, and draws nothing', () => {
    // The spy would record a call of `appendFormPanel`, so the empty list shows that no panel was
    // added.
    const form = startForm({ formId: '', wrapper: spy('wrapper', 'appendFormPanel') });
    expect([form.getFormView(), calls]).toEqual([{}, []]);
  });
});

describe('handlers', () => {
  it('a later one replaces the earlier, and runs in the listener unless it has a scope', () => {
    const [first, second, own] = [vi.fn(), vi.fn(() => false), vi.fn()];
    const form = drawnForm();
    form.registerHandler(VFEC.VALIDATE, 'QTY', first);
    form.registerHandler(VFEC.VALIDATE, 'QTY', second);
    // Without an item id the handler takes the second place and the scope the fourth. The list
    // `calls` serves only as an object that can be recognised.
    form.registerHandler(VFEC.PRE_VALIDATE, own, undefined, calls);
    expect(form.handlerEvent(VFEC.VALIDATE, 'QTY', '5')).toBe(false);
    form.runFormHandler(VFEC.PRE_VALIDATE);
    expect([first.mock.calls, second.mock.calls]).toEqual([
      [],
      [[form, 'wuxvalidate', 'QTY', '5']],
    ]);
    expect(second.mock.contexts[0]).toBe(form.listenerScope);
    expect(own.mock.contexts[0]).toBe(calls);
    // A handler without an item is registered under the id of the form.
    expect(form.register['wuxprevalidate|F']?.handler).toBe(own);
  });

  it('a change handler hears the user in every row, and never hears code', () => {
    const handler = vi.fn();
    const form = drawnForm();
    // Both events share one handler, so the single expected call shows that `setValue` raised
    // neither of them. `updateValue` stands for the user, and its row and sub-form reach the
    // handler as the last arguments.
    form.registerHandler(VFEC.CHANGE, 'QTY', handler);
    form.registerHandler(VFEC.APP_CHANGE, 'QTY', handler);
    form.model.setValue('QTY', '1');
    form.model.updateValue('QTY', '2', false, 1, 'ROWS');
    expect(handler.mock.calls).toEqual([[form, 'wuxchange', 'QTY', '2', 1, 'ROWS']]);
  });

  it('taps in an embedded list reach the handlers of its item', () => {
    const form = drawnForm();
    const heard: unknown[] = [];
    for (const event of [VFEC.WIDGET_ROW_CLICK, VFEC.WIDGET_CELL_CLICK, 'wuxwidgetselected']) {
      // The form itself is left out, so the texts show only the arguments that follow the event's
      // name and the name itself.
      form.registerHandler(event, 'LIST', (_form, ...given) => heard.push(given.join()));
    }
    form.rowClickHandler('LIST', 2, 'record');
    form.cellClickHandler('LIST', 'QTY', 5, 'record');
    // The records come first here, but the handler receives the item id before them.
    form.selectWidgetRowData(['record'], 'LIST');
    expect(heard).toEqual([
      'wuxwidgetrowclick,LIST,2,record',
      'wuxwidgetcellclick,LIST,QTY,5,record',
      'wuxwidgetselected,LIST,record',
    ]);
  });
});

describe('rendering', () => {
  /** Replaces a binding that draws synchronously. */
  const atOnce = {
    // The fixture copies this function onto the wrapper, so `this.config` is the wrapper's
    // configuration. The render thus ends while the manager is still being constructed.
    appendFormPanel(this: WrapperConfig) {
      this.config.fm.finishRender();
    },
  };

  it('announces a form that is drawn at once only after the constructor has returned', async () => {
    const initialized = vi.fn();
    const form = startForm({ wrapper: atOnce, listeners: { initialized } });
    const ended = startForm({ wrapper: atOnce, listeners: { initialized } });
    expect([form.formPanelRendered, form.isInitialized]).toEqual([true, false]);
    // This form ends between its render and its announcement, so its listener must not run.
    ended.destroy();
    await vi.waitFor(() => expect(initialized.mock.calls).toEqual([[form]]));
    expect([form.isInitialized, ended.isInitialized]).toEqual([true, false]);
  });

  it('business code that throws does not keep the form from coming up', () => {
    const error = watchErrors();
    const initialized = vi.fn();
    const form = startForm({ components: { A: spy('A', 'focus') }, listeners: { initialized } });
    form.registerHandler(VFEC.PRE_MODEL_LOAD, fail);
    form.registerHandler(VFEC.POST_FORM_RENDERER, fail);
    // The failing call stands in the queue before `focus`, so the recorded focus shows that the
    // replay went on. The three logged errors are those of the two handlers and of this call.
    form.add_to_queue(fail);
    form.focus('A');
    form.finishRender();
    expect(calls).toEqual(['A.focus()']);
    expect([error.mock.calls.length, initialized.mock.calls.length]).toEqual([3, 1]);
  });

  it('a lazy form keeps its calls in order until 100 ms after its panel is drawn', () => {
    vi.useFakeTimers();
    const addLazyPanel = vi.fn<(panel: LazyPanelConfig) => void>();
    const row = (name: string) => ({ QTY: spy(name, 'setValue') });
    const form = startForm({
      ignoreFormPanel: true,
      wrapper: { addLazyPanel, appendFormPanel: fail, setValues: fail },
      components: { A: spy('A', 'show hide'), ROWS: rowsOf(row('first'), row('second')) },
    });
    const [panel] = addLazyPanel.mock.calls[0] ?? [];
    expect(panel).toMatchObject({ xtype: 'wux-lazzyformpanel', itemId: 'F', lazzyFormPanel: true });
    // One call comes before the panel is drawn and one during the 100 ms after it. Both must wait,
    // and their order decides whether A ends up visible.
    form.setVisibleFields(['A'], false);
    panel?.listeners.afterrender();
    form.setVisibleFields(['A'], true);
    // Rows count from 0, so index 1 is the row named "second".
    form.model.setValue('QTY', '5', false, 1, 'ROWS');
    vi.advanceTimersByTime(99);
    expect([calls, form.isInitialized]).toEqual([[], false]);
    vi.advanceTimersByTime(1);
    expect(calls).toEqual(['A.hide()', 'A.show()', 'second.setValue(5,false)']);
    expect(form.isInitialized).toBe(true);
  });
});

describe('from the model to the screen', () => {
  // The tests below share these spies, which is possible because they keep no state and the list
  // is emptied at each start.
  const components = { A: spy('A', 'setValue setFieldValue'), B: spy('B', 'setValue') };

  it('the screen view gets what the field shows, not the value', () => {
    // PIN gives a masked text, CITY has no text to give, and PICK has one but is a trigger field.
    // The last two are recorded as "--", and the value itself appears nowhere.
    const shown = (text: string, more = {}) => ({ getScreenViewData: () => text, ...more });
    const form = drawnForm({
      definition: { children: ['PIN', 'CITY', 'PICK'].map((itemId) => ({ itemId })) },
      components: { PIN: shown('••••'), CITY: {}, PICK: shown('x', { triggerField: true }) },
    });
    for (const itemId of ['PIN', 'CITY', 'PICK']) form.model.setValue(itemId, 's3cret');
    const { SVC } = form.screenView.getFormScreenView();
    const recorded = ['PIN', 'CITY', 'PICK'].map((id) => SVC[`F|||${id}`]?.screenViewData);
    expect(recorded).toEqual(['••••', '--', '--']);
  });

  // Returning false from `setValues` means that the wrapper declines. The manager then writes to
  // the fields itself, and the recorded calls must be the same.
  it.each([
    ['the wrapper', {}],
    ['the manager, for a wrapper that declines,', { setValues: () => false }],
  ])('after a whole load %s shows the data and empties what is gone', (_, wrapper) => {
    const form = drawnForm({ components, wrapper, modelData: { A: 'old' } });
    form.model.setModelData({ A: '', B: 'new' });
    expect(calls).toEqual(['A.setValue(,false)', 'B.setValue(new,false)']);
  });

  it('a value that has waited does not cover a newer one', () => {
    const form = startForm({ components });
    // This call waits for the render. When it is replayed, it must show the value that the model
    // holds by then, not the one it was given.
    form.model.setValue('A', 'old');
    form.model.updateValue('A', 'new');
    form.finishRender();
    expect(calls).toEqual(['A.setValue(new,false)']);
  });

  // The later step wins in both orders. After "set clear" the model holds '' and the last call
  // empties the field; after "clear set" both have "new".
  it.each([
    ['clear set', 'new', 'A.setValue(new,false)'],
    ['set clear', '', 'A.setFieldValue()'],
  ])('before the render, "%s" leaves "%s" in the model and on the screen', (steps, A, last) => {
    const form = startForm({ components, modelData: { A: 'old' } });
    for (const step of steps.split(' ')) {
      if (step === 'set') form.model.setValue('A', 'new');
      else form.clearValues(['A']);
    }
    form.finishRender();
    // Only the last call counts, since it decides what the screen shows.
    expect([form.getModelData(), calls.at(-1)]).toEqual([{ A }, last]);
  });
});

describe('the end', () => {
  it.each([
    [undefined, true],
    [false, false],
  ])('with autoDestroy %s the end of the wrapper ends the manager: %s', (autoDestroy, hasEnded) => {
    // Even a manager that outlives its wrapper must not touch the fields any more, so `focus`
    // records nothing in either case.
    const form = drawnForm({ autoDestroy, components: { A: spy('A', 'focus') } });
    form.wrapper.destroy();
    form.focus('A');
    expect([form.hasEnded, calls]).toEqual([hasEnded, []]);
  });

  it('destroys the wrapper once, and only logs what that throws', () => {
    const error = watchErrors();
    const destroy = vi.fn(fail);
    // This `destroy` replaces the one that informs the listener, so the manager has to end without
    // hearing from its wrapper.
    const form = drawnForm({ wrapper: { destroy } });
    form.destroy();
    form.destroy();
    expect([destroy.mock.calls.length, error.mock.calls.length]).toEqual([1, 1]);
  });

  it.each([
    ['before', startForm],
    ['after', drawnForm],
  ])('a form that ended %s its render lets late callers pass', (_, make) => {
    const error = watchErrors();
    const heard = vi.fn();
    // The form uses this very object as its model, so a late write would show up in it.
    const modelData = { A: 'kept' };
    const form = make({ modelData, components: { A: spy('A', 'setValue hide') } });
    form.registerHandler(VFEC.CLICK, 'A', heard);
    form.on('initialized', heard);
    form.destroy();
    // Drops what the form recorded up to its end, so that only late calls can appear below.
    takeCalls();

    form.registerHandler(VFEC.CHANGE, 'A', heard);
    form.handlerEvent(VFEC.CLICK, 'A');
    form.handlerEvent(VFEC.CHANGE, 'A');
    form.model.setValue('A', 'late');
    form.model.applyModelData({ A: 'late' });
    form.setVisibleFields(['A'], false);
    form.clearValues(['A']);
    form.resetSubForms();
    form.pushForm({ formId: 'G' });
    form.initiateModel(heard);
    form.finishRender();
    form.screenView.updateScreenViewData('F', 'A', 'late');
    // The queue must be empty too: a form that ended before its render would otherwise hold calls
    // that nothing replays.
    expect([form.findField('A'), form.func_queue, modelData]).toEqual([null, [], { A: 'kept' }]);
    expect(form.isFormValid()).toBe(false);
    expect([calls, heard.mock.calls, error.mock.calls]).toEqual([[], [], []]);
  });
});
