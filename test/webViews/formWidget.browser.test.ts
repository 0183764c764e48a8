/*
 * Opens a form inside a form widget and follows how the widget, the manager of the form and
 * business code work together, from the first handler to the end of both. The handlers are put in
 * their registries before the widget opens, as some are called while it is still opening. The
 * helper open comes back only when the form is drawn and its manager has finished opening, so the
 * tests can act at once. Most checks then compare what a user does with the data of the model.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VFLR } from '#core/registries/handlerRegistries';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { $ } from '#kit/document/jquery';
import { choice, form, type Item, item, mandatory } from '#server/builders/forms';
import { widget } from '#server/builders/widgets';
import type { FormWidgetView } from '#web/views/formWidget/formWidgetView';
import { newFormId } from '../suites/forms/stage';
import { web } from '../suites/web/forms/driver';
import { openWidget } from './openWidget';

interface Around {
  /** The business code of the form. */
  registerHandlers?(manager: FormManager): void;
  /** The business code of the widget, by event. */
  handlers?: Partial<Record<keyof typeof VWEC, (...given: never[]) => unknown>>;
  /**
   * Values for the widget that also go along with its requests, where they do not replace the form
   * id or the action.
   */
  uData?: object;
}

/** Opens a widget with a form of these items, and waits until the form is drawn. */
async function open(items: Item[], { registerHandlers, handlers = {}, uData }: Around = {}) {
  // A new id for each form also gives the widget an id of its own, so handlers registered by id do
  // not reach the widget of another test.
  const one = form(newFormId(), items);
  const WIDGET_ID = `${one.id}_APP`;
  const view = { FLD_DATA_SRC_ID: one.id, VIEW_DISPLAY_NM: 'Enquiry' };
  // The class gets the manager through its config and passes it on when registerHandlers is
  // called, so a test can register handlers before the form is drawn.
  VFLR.registerListener(
    one.id,
    class {
      constructor(private readonly config: { fm: FormManager }) {}
      registerHandlers = () => registerHandlers?.(this.config.fm);
    },
  );
  for (const [event, handler] of Object.entries(handlers)) {
    VWEH.registerHandler(WIDGET_ID, VWEC[event as keyof typeof VWEC], handler as never);
  }
  // INNER is on offer in each test, but only the markup of one test refers to it.
  const { market, host, app } = await openWidget(widget(WIDGET_ID, 'FORMWIDGET', { view }), {
    widgets: [widget('INNER', 'EMPTY')],
    forms: [one],
    uData,
  });
  await vi.waitFor(() => expect(host.querySelector('form')).not.toBeNull());
  const shown = app?.renderer as unknown as FormWidgetView;
  const manager = shown.fm as FormManager;
  // The form element can be there while the manager is still opening, so the element alone is not
  // enough to wait for.
  await vi.waitFor(() => expect(manager.isOpening).toBe(false));
  return { market, host, view: shown, manager, field: (id: string) => web.field(manager, id) };
}

test('a form widget takes its steps in order, and its form is on the page when business code hears of it', async () => {
  const steps: string[] = [];
  const step = (name: string, answer?: unknown) => () => {
    // Looked up anew each time a step runs, so the list tells at which step the field came onto
    // the page.
    const isDrawn = document.querySelector('[item_id="content-wrapper"] [name="NAME"]') !== null;
    steps.push(`${name}${isDrawn ? ' drawn' : ''}`);
    return answer;
  };
  const { host, view, manager, market } = await open([item('NAME', 'TEXT')], {
    registerHandlers(form) {
      form.registerHandler(VFEC.PRE_INITIALIZE, step('overrides'));
      form.registerHandler(VFEC.POST_FORM_RENDERER, step('rendered'));
    },
    handlers: {
      EXTRA_PARAMS_HDLR: step('parameters', { ORDER: '7' }),
      FORM_MODE: step('mode', 'edit'),
      FORM_BEFORE_INITIALIZE: step('before'),
      FORM_INITIALIZE: step('initialized'),
    },
    uData: { town: 'New Delhi', FORM_ID: 'OTHER', INPUT_ACTION: 'DELETE_APP' },
  });
  // The first four steps come before the form is drawn, so handlers for them cannot rely on its
  // elements; the last two can.
  expect(steps).toEqual([
    'parameters',
    'mode',
    'before',
    'overrides',
    'rendered drawn',
    'initialized drawn',
  ]);
  expect(host.querySelector('h1')?.textContent).toBe('Enquiry');
  expect(manager.containerScope).toBe(view);
  // ORDER comes from the handler and town from uData, while the FORM_ID and INPUT_ACTION in uData
  // lose to those of the request itself.
  const request = { ORDER: '7', town: 'New Delhi', FORM_ID: String(manager.formId) };
  expect(
    await market.requests({ ...request, INPUT_ACTION: 'INIT_FORM_HEADER_ACTION' }),
  ).toHaveLength(1);

  // Nobody tells the view or the manager to end: taking their elements off the page has to be
  // enough.
  $(host).empty();
  expect([view.hasEnded, manager.hasEnded]).toEqual([true, true]);
});

test('markup that a form brings along works, and the fields of the form keep to themselves', async () => {
  const clicked = vi.fn();
  const markup = `<input name="CODE" vType="numeric"><input name="DUE" id="DUE" wux-type="DATE">
    <button type="button" name="MORE">More</button>
    <div wux-type="WIDGET"><div data-role="wuxwidget" data-widget-id="INNER" data-item-id="LIST"></div></div>`;
  const { view, manager, field } = await open([item('NAME', 'TEXT'), item('SEND', 'BUTTON')], {
    registerHandlers(form) {
      form.registerHandler(VFEC.CLICK, 'SEND', clicked);
      // The markup goes in once the form is drawn, and its fields and button are expected to work
      // like those of items.
      form.registerHandler(VFEC.POST_FORM_RENDERER, () => {
        form.wrapperPanel.insertAdjacentHTML('beforeend', markup);
      });
      // This refusal keeps 'Asha' out of the model, which is why NAME is missing from the data
      // below.
      form.registerHandler(VFEC.VALIDATE, 'NAME', () => false);
      form.registerHandler(VFEC.CLICK, 'MORE', clicked);
    },
    handlers: { EXTRA_PARAMS_HDLR: () => ({ WIDGET_ID: 'OTHER', md: {}, ORDER: '7' }) },
    uData: { JSON_STRING: '{}' },
  });
  await field('NAME').enter('Asha');
  const code = document.querySelector<HTMLInputElement>('[name="CODE"]') as HTMLInputElement;
  await userEvent.type(code, '1a2');
  // dispatchEvent returns false when a listener cancels a cancelable event, so true means that the
  // key was let through.
  const isTaken = (key: string, keyCode: number) =>
    code.dispatchEvent(new KeyboardEvent('keydown', { key, keyCode, cancelable: true }));
  expect([isTaken('ArrowLeft', 37), isTaken('ArrowUp', 38)]).toEqual([true, false]);
  code.blur();
  await userEvent.click(page.getByText('More'));
  // The comparison is exact: '1a2' lost its letter, NAME was refused and DUE is still empty.
  expect(manager.getModelData()).toEqual({ CODE: '12' });
  await userEvent.click(manager.findField('SEND')?.getComponentDOM?.() as Element);
  // The third argument of a click handler is the id, which tells the button of the markup from
  // that of the item.
  await vi.waitFor(() =>
    expect(clicked.mock.calls.map(([, , id]) => id)).toEqual(['MORE', 'SEND']),
  );

  const due = document.querySelector<HTMLInputElement>('[name="DUE"]') as HTMLInputElement;
  await userEvent.fill(due, '05/03/2026');
  due.blur();
  expect(manager.getModelData()).toMatchObject({ DUE: '05/03/2026' });

  // The inner widget takes over ORDER, but keeps its own id and gets no md. The uData arrives as
  // one object and is not spread over the widget.
  const inner = view.getWidgetByItemId('LIST');
  expect(inner).toMatchObject({ WIDGET_ID: 'INNER', ORDER: '7', uData: { JSON_STRING: '{}' } });
  expect(inner).not.toHaveProperty('md');
  expect(inner).not.toHaveProperty('JSON_STRING');
});

const enquiry = [
  mandatory('NAME', 'TEXT', { plainLbl: 'Name' }),
  item('DAY', 'DATE', { plainLbl: 'Day' }),
  choice('KIND', 'RADIO_GROUP', { G: 'Goods', S: 'Service' }, { plainLbl: 'Kind' }),
  item('NOTE', 'HTMLEDITOR', { plainLbl: 'Note' }),
  item('MORE', 'HYPERLINK', { plainLbl: 'More' }),
];

/**
 * Names have to match exactly, so a control whose name only contains the given word is not found.
 */
const byRole = (...[role, name]: [Parameters<typeof page.getByRole>[0], string?]) =>
  page.getByRole(role, { name, exact: true });

test('a user fills a form, and the model holds it all', async () => {
  // Only the date is faked, so timers and waiting go on as usual. Month 2 is March, which puts 5
  // March in the month of the faked day.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, 10, 12) });
  onTestFinished(() => void vi.useRealTimers());
  const { manager, field } = await open(enquiry, {
    // The {0} in the text is replaced by the label of the item, which gives 'Name is missing'.
    registerHandlers: (form) =>
      form.registerHandler(VFEC.PRE_INITIALIZE, () => ({ NAME: { blankText: '{0} is missing' } })),
  });
  // Leaving the mandatory field empty is enough for the message; the form need not be sent.
  await userEvent.click(page.getByLabelText('Name'));
  await userEvent.tab();
  expect(field('NAME').message()).toBe('Name is missing');
  await field('NAME').enter('Asha');
  expect(field('NAME').message()).toBe('');

  await userEvent.click(byRole('textbox', 'Day'));
  // The calendar marks its days month first, so this is 5 March, which the model holds as
  // 05/03/2026.
  await vi.waitFor(() => expect(document.querySelector('[data-day="03/05/2026"]')).not.toBeNull());
  await userEvent.click(document.querySelector('[data-day="03/05/2026"]') as Element);
  await userEvent.click(page.getByText('Service'));
  await userEvent.click(byRole('textbox', 'Note'));
  // The text is selected after typing, so that Bold applies to all of it and the model gets
  // '<b>Hi</b>'.
  await userEvent.keyboard('Hi{Control>}a{/Control}');
  await userEvent.click(byRole('button', 'Bold'));

  // A click on the link must not leave the page, as the typed values would be lost with it.
  const address = location.href;
  await userEvent.click(byRole('link', 'More'));
  expect(location.href).toBe(address);
  expect(field('NAME').shown()).toBe('Asha');
  const whole = { NAME: 'Asha', DAY: '05/03/2026', KIND: 'S', NOTE: '<b>Hi</b>' };
  // The comparison is exact and repeated until it holds. The link MORE adds no value of its own.
  await vi.waitFor(() => expect(manager.getModelData()).toEqual(whole));
});

test('a form that is only viewed shows its values as a user reads them, and no password', async () => {
  const items = [
    item('PASS', 'PASSWORD', { plainLbl: 'Password' }),
    item('SUM', 'AMOUNT', { plainLbl: 'Sum' }),
    choice('KIND', 'RADIO_GROUP', { G: 'Goods', S: 'Service' }, { plainLbl: 'Kind' }),
  ];
  const { host, field } = await open(items, {
    registerHandlers: (form) =>
      form.model.applyModelData({ PASS: 's3cret', SUM: 1234.5, KIND: 'G' }),
    handlers: { FORM_MODE: () => 'view' },
  });
  expect([field('SUM').shown(), field('KIND').shown()]).toEqual(['1,234.50', 'Goods']);
  // The value of an input that was set from code is not part of outerHTML, so the inputs are read
  // one by one as well.
  const inputs = [...host.querySelectorAll('input')].map(({ value }) => value);
  expect(host.outerHTML + inputs).not.toContain('s3cret');
});
