/*
 * Shows list widgets inside a form, either in a panel or as the slides of a carousel, and checks
 * how they load, report taps and go away. serve prepares the market with the form and its widgets
 * but does not start the form, so a test can first hold or replace an answer. A widget is asked
 * for in two steps, the header request and then the load of its data, and many tests count these
 * requests to prove what was or was not built. The carousel's clock is taken out of the browser's
 * hands and moved through passSlideTime.
 */
import '#modules/jqtbs_VQ_VIEW_BASE';
import '#modules/MV_JQTBS_GRID';
import '#modules/MV_JQTBS_LIST_CONTEXT';
import '#modules/MV_LIST_TMPT_VIEW';
import '#modules/MV_JQTBS_PAGING_LIST';
import '#modules/VQ_MULTIAPP';
import '#modules/VQ_MULTIAPP_MULTICOL';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { leaving } from '#core/leaving/leaving';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VFEC } from '#forms/formEvents';
import type { FormConfig } from '#forms/manager/formManager';
import { choice, type Item, item } from '#server/builders/forms';
import { column, container, inlineTemplate, type Widget, widget } from '#server/builders/widgets';
import { answerDialog, dialogTexts, usePlainDialogs } from '../forms/plainDialogs';
import { openMarket } from '../market/market';
import { exportedText } from '../suites/forms/exportedText';
import { newFormId, startForm, untilAnnounced } from '../suites/forms/stage';
import { formOf } from './fixtures';

/**
 * Both serve as patterns for the market: tests spread them and add a WIDGET_ID or a parameter to
 * single out one request.
 */
const header = { INPUT_ACTION: 'GET_WIDGET_MD' };
const load = { INPUT_ACTION: 'INIT_DATA_ACTION' };

/**
 * Each list has one record, whose text is what the tests look for on the page. A new id for each
 * call keeps handlers registered for one list away from the others. The entries of more go into
 * the column and win over its defaults.
 */
const listOf = (GOODS: string, more = {}) =>
  widget(`${newFormId()}_APP`, 'LIST', {
    records: [{ GOODS }],
    additionalData: { UNIQUE_COLUMN: 'GOODS' },
    view: {
      TEMPLATE_ID: 'NONE',
      FLD_SELECTION_TYPE: 'ROW_SINGLE',
      FLD_RECORDS_PER_PAGE: '10',
      FLD_COLUMN_LIST: [{ ...column('GOODS'), ...more }],
    },
  });

const panelOf = ({ id }: Widget, more = {}) => item('STOCK', 'WIDGET', { widgetId: id, ...more });

/**
 * The ids end in _APP, so none is an integer-like key and the object keeps the order of the lists.
 * slideTo(1) relies on that to mean the second list.
 */
const carouselOf = (lists: Widget[]) =>
  choice('STOCK', 'WIDGET_CAROUSEL', Object.fromEntries(lists.map(({ id }) => [id, ` ${id}`])));

/**
 * Does nothing until a carousel starts its timer; from then on it is that timer's callback.
 */
let passSlideTime = () => {};

// Only the test moves a carousel's clock.
beforeEach(() => {
  // Bound before the spy is in place; calling window.setInterval inside the mock would call the
  // mock again.
  const start = window.setInterval.bind(window);
  const intervals = vi.spyOn(window, 'setInterval').mockImplementation((callback, delay) => {
    // The carousel's timer is known only by its function's name. If that function is renamed, its
    // interval runs for real and passSlideTime no longer moves the slides.
    if (callback.name !== 'advance') return start(callback, delay) as never;
    passSlideTime = callback;
    // Timer ids start above 0, so clearing this one later stops no other interval.
    return 0 as never;
  });
  // Vitest runs a function returned from beforeEach after the test.
  return () => intervals.mockRestore();
});

/** Serves a form with this item. The test starts it after it has held the answers that it needs. */
async function serve(stock: Item, widgets: Widget[]) {
  const form = formOf([stock]);
  const market = await openMarket({ forms: [form], widgets });
  function start(config?: FormConfig) {
    const manager = startForm({ formId: form.id, ...config });
    const view = manager.getFormView();
    /** Registers a handler of the form for the item, and returns a record of the event's values. */
    function handle(event: string, result?: object) {
      const handler = vi.fn((..._values: unknown[]) => result);
      // The first three arguments are the form, the event and the item id, the same for every call
      // here. The record therefore starts with the event's own values, and the handler answers
      // with result.
      manager.registerHandler(event, 'STOCK', (...given) => handler(...given.slice(3)));
      return handler;
    }
    const all = (selector: string) => [...view.querySelectorAll<HTMLElement>(selector)];
    const slideTo = (index: number) =>
      userEvent.click(all('[data-slide-to]')[index] as HTMLElement);
    return { manager, view, handle, all, slideTo };
  }
  return { market, start };
}

const cellWith = (text: string) => page.getByText(text, { exact: true });
const untilShown = (text: string) => expect.element(cellWith(text)).toBeVisible();

test('a panel lets the form add to its requests, hear of taps, reload it and export it', async () => {
  const list = listOf('Chair');
  const { market, start } = await serve(panelOf(list, { requiredInd: 'Y' }), [list]);
  const { manager, handle } = start();
  // Registered right after the start, in time for the first load: the two requests counted below,
  // the first load and the reload, both carry BUYER.
  handle(VFEC.EXTRA_PARAMS_HDLR, { BUYER: '7' });
  const [tapped, ownHandler] = [handle(VFEC.WIDGET_ROW_CLICK), vi.fn()];
  VWEH.registerHandler(list.id, 'rowclick', ownHandler);

  await cellWith('Chair').click();
  // The tapped row comes as the second of the event's values.
  await expect.poll(() => tapped.mock.calls[0]?.[1]).toMatchObject({ GOODS: 'Chair' });
  expect(ownHandler).toHaveBeenCalledOnce();

  manager.reloadData('STOCK');
  await market.untilRequested({ ...load, BUYER: '7' }, 2);
  await market.untilAnswered();
  // The screen view describes the panel by what is needed to export its widget, so these
  // parameters must name the list and its columns.
  const [{ exportParams } = {}] = manager.screenView.getFormScreenView().widgetIds;
  const _colProperties = expect.stringContaining('GOODS');
  expect(exportParams).toMatchObject([
    { WIDGET_ID: list.id, EXPORT_FORMAT: 'HTML', ONLY_CONTENT: 'Y', _colProperties },
  ]);

  manager.reset();
  // The panel is marked as required, but it holds no value of its own: the form stays valid and
  // its data empty.
  expect([manager.isFormValid(), manager.getModelData()]).toEqual([true, {}]);
});

test("a drill-down reaches the widget's own handler once, with the panel as its scope", async () => {
  const list = listOf('Chair', { FLD_DD_REQ_IND: 'Y' });
  const drilled = vi.fn();
  VWEH.registerHandler(list.id, 'drilldown', drilled);
  const { manager } = (await serve(panelOf(list), [list])).start();
  await cellWith('Chair').click();
  const chair = expect.objectContaining({ GOODS: 'Chair' });
  // Comparing the whole list of calls also proves that there was just one.
  expect(drilled.mock.calls).toEqual([['GOODS', 'Chair', chair]]);
  expect(drilled.mock.contexts[0]).toBe(manager.findField('STOCK'));
});

test("the document of a form holds the rows of its panel's list", async () => {
  const list = listOf('Chair');
  const { manager } = (await serve(panelOf(list), [list])).start();
  await untilShown('Chair');
  expect(await exportedText(manager)).toContain('Chair');
});

test('a panel that starts hidden builds its widget at each showing, in place of the last', async () => {
  const list = listOf('Chair');
  const { market, start } = await serve(panelOf(list, { visibleInd: 'N' }), [list]);
  const { manager, all } = start();
  // Waits until the form has announced itself and nothing is open; otherwise an empty list of
  // requests would prove nothing.
  await untilAnnounced(manager);
  await market.untilAnswered();
  expect(await market.requests(header)).toEqual([]);

  // The second round shows a panel that is already visible. It loads once more, which brings the
  // count to 2, but the new widget must replace the old one and not stand beside it.
  for (const count of [1, 2]) {
    manager.setVisibleFields(['STOCK'], true);
    await market.untilRequested(load, count);
    await untilShown('Chair');
    expect(all('.vq-app')).toHaveLength(1);
  }
});

test('a panel with a stack of widgets reloads each of them', async () => {
  const lists = [listOf('Chair'), listOf('Lamp')];
  const stack = container(`${newFormId()}_APP`, 'STACK', lists);
  const { market, start } = await serve(panelOf(stack), [stack, ...lists]);
  const { manager } = start();
  await untilShown('Chair');
  await untilShown('Lamp');
  manager.reloadData('STOCK');
  // The count of 2 takes in the first load of each list, so one widget left out of the reload
  // would fail here.
  for (const { id } of lists) await market.untilRequested({ ...load, WIDGET_ID: id }, 2);
});

test('a panel whose widget was lost with the connection offers to load it again', async () => {
  const list = listOf('Chair');
  const { market, start } = await serve(panelOf(list), [list]);
  // Only the header request fails, so the widget is lost before any of its data is asked for.
  const endFault = await market.answer(header, { status: 500 });
  usePlainDialogs();
  start();
  await answerDialog(/./);
  await untilShown('This could not be loaded.');
  // The fault has to end before the button is pressed, or the second try would fail as well.
  await endFault();
  await page.getByRole('button', { name: 'Try again' }).click();
  await untilShown('Chair');
  await expect.element(cellWith('This could not be loaded.')).not.toBeInTheDocument();
});

test('a form that has gone builds no widget', async () => {
  const list = listOf('Chair');
  const { market, start } = await serve(panelOf(list), [list]);
  // Holding the header keeps the widget half built while its form is destroyed.
  const release = await market.hold(header);
  const { manager } = start();
  await market.untilRequested(header);
  manager.destroy();
  await release();
  await market.untilAnswered();
  // The one request is the header that was already under way. A second would be the load of a
  // widget whose form has gone.
  expect(await market.requests({ WIDGET_ID: list.id })).toHaveLength(1);
});

test('a preview names the widget and does not ask for it', async () => {
  const list = listOf('Chair');
  const { market, start } = await serve(panelOf(list), [list]);
  start({ previewMode: true });
  await untilShown(`Widget Id : ${list.id}`);
  await untilShown('Your widget will come here');
  expect(await market.requests(header)).toEqual([]);
});

/** For the rest of the test the pointer does not hover, and the user allows motion. */
function allowMotion(): void {
  // The query 'not all' can never match, so with its result handed out for each query, neither
  // hovering nor a wish for less motion is found. It is made before the spy, which would otherwise
  // answer it.
  const noMatch = matchMedia('not all');
  const media = vi.spyOn(window, 'matchMedia').mockReturnValue(noMatch);
  onTestFinished(() => media.mockRestore());
}

test('a carousel holds only the widget of its slide, and reports the selected rows', async () => {
  const lists = [listOf('Chair'), listOf('Lamp')];
  const { market, start } = await serve(carouselOf(lists), lists);
  const { handle, all, slideTo, view } = start();
  const [tapped, selected] = [handle(VFEC.WIDGET_ROW_CLICK), handle('wuxwidgetselected')];
  await untilShown('Chair');
  // The height of the filled form, to compare with the moment when the slide is empty.
  const { offsetHeight } = view;

  // Chair has loaded by now, so this holds the header of Lamp alone.
  const release = await market.hold(header);
  await slideTo(1);
  // The old widget goes at once, before the next one is there. The view must keep its height
  // meanwhile, so that the page does not jump.
  expect(all('[data-widget-item-id] > *')).toEqual([]);
  expect(view.offsetHeight).toBe(offsetHeight);
  await release();
  await cellWith('Lamp').click();
  const lamp = expect.objectContaining({ GOODS: 'Lamp' });
  // A single selected row fills both values of the event, and the form hears of the tap before the
  // selection.
  await expect.poll(() => selected.mock.calls).toEqual([[lamp, lamp]]);
  expect(tapped).toHaveBeenCalledBefore(selected);
});

test('a carousel asks before its next slide costs what the user has entered, and does not move on by itself', async () => {
  usePlainDialogs();
  allowMotion();
  // Puts an input into the cell and names it after the record's text, which is how the test finds
  // it as Chair.
  const cell = inlineTemplate('<input aria-label="{{tplData}}"><button>Keep</button>');
  const lists = [listOf('Chair', { FLD_COL_TEMPLATE: cell }), listOf('Lamp')];
  const { start } = await serve(carouselOf(lists), lists);
  const { slideTo, view } = start();
  const note = page.getByRole('textbox', { name: 'Chair' });
  await expect.element(note).toBeVisible();
  const input = note.element() as HTMLElement;
  // A tap would stop the carousel.
  input.focus();
  await userEvent.keyboard('red');
  // Focus alone would also hold the carousel, so it is taken away: what stops the slide now is the
  // entry itself.
  input.blur();
  await vi.waitFor(() => expect(leaving.holdsEntries(view)).toBe(true));
  // The clock must not raise a question that the user did not cause; the carousel simply stays
  // where it is.
  passSlideTime();
  expect(dialogTexts()).toEqual([]);
  expect(input.isConnected).toBe(true);
  // A tap on another slide does ask. Cancel keeps the slide together with the typed text, and
  // agreeing to the second question moves on.
  await slideTo(1);
  await answerDialog('What you entered will be lost.', 'Cancel');
  await expect.element(note).toHaveValue('red');
  await slideTo(1);
  await answerDialog('What you entered will be lost.');
  await untilShown('Lamp');
});

test('a carousel drops the answer for a slide that has been left', async () => {
  const [chairs, lamps] = [listOf('Chair'), listOf('Lamp')];
  const { market, start } = await serve(carouselOf([chairs, lamps]), [chairs, lamps]);
  // Holds the answer for the first slide only, so Lamp can load while Chair is still open.
  const release = await market.hold({ ...header, WIDGET_ID: chairs.id });
  const { all, slideTo } = start();
  await market.untilRequested(header);
  await slideTo(1);
  await untilShown('Lamp');
  await release();
  await market.untilAnswered();
  // One request means that the late header was not followed by a load of its data.
  expect(await market.requests({ WIDGET_ID: chairs.id })).toHaveLength(1);
  expect(all('.vq-app')).toHaveLength(1);
  await untilShown('Lamp');
});

test('a carousel moves by itself only while it is loaded, watched and not tapped', async () => {
  const lists = [listOf('Chair'), listOf('Lamp')];
  const { market, start } = await serve(carouselOf(lists), lists);
  allowMotion();
  const { all, view } = start();
  // An input beside the carousel but inside the form's view, so that focus anywhere in the form
  // can be tried.
  const input = view.appendChild(document.createElement('input'));
  await untilShown('Chair');
  // Lets one interval pass and returns the index of the slide that is active afterwards.
  function slideAfterItsTime(): number {
    passSlideTime();
    return all('.carousel-inner > .item').findIndex((slide) => slide.matches('.active'));
  }

  input.focus();
  expect(slideAfterItsTime()).toBe(0);
  input.blur();
  // Moves the view two screen heights down, out of the user's sight.
  view.style.translate = '0 200vh';
  expect(slideAfterItsTime()).toBe(0);
  view.style.translate = '';

  const release = await market.hold(header);
  // The first tick moves to Lamp, whose header is held. The second must not go on to Chair,
  // because the slide is still loading.
  expect([slideAfterItsTime(), slideAfterItsTime()]).toEqual([1, 1]);
  await release();
  // After a tap the carousel stays, although Lamp is loaded and in sight; with two slides, another
  // move would lead back to 0.
  await cellWith('Lamp').click();
  expect(slideAfterItsTime()).toBe(1);
});
