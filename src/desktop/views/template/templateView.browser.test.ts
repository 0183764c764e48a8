/*
 * Checks the template view in a browser, from the requests it sends to the paragraphs on the page.
 * Records and template come from separate requests, so a test usually sets the answers for both
 * before it shows the view. Drawing is asynchronous, which is why the tests poll the document.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { answerOf, dataRequest, openViews, untilUncovered } from '../records/viewFixture';
import { TemplateView } from './templateView';

const path = '/fulfilment/templates/ext/names.html';
/**
 * The view turns this into the path above: &bsol; is the character reference of a backslash, and
 * {FRAMEWORK} gives way to the "ext" that the view passes on.
 */
const VIEW = { TEMPLATE_CONFIG: '&bsol;fulfilment/templates/{FRAMEWORK}/names.html' };
const [a, b] = [{ NAME: '<b>A</b> &amp; Co' }, { NAME: 'B' }];

const paragraphs = () => [...document.querySelectorAll('p')].map(({ textContent }) => textContent);

/**
 * The registry is shared between the tests, so a handler that stayed would also run for the widget
 * W1 of the next one.
 */
function handle(event: string, handler: (...given: never[]) => unknown): void {
  VWEH.registerHandler('W1', event, handler as never);
  onTestFinished(() => VWEH.unregisterHandler('W1', event));
}

test('each record fills the template, which is fetched without any field', async () => {
  const { market, show } = await openViews(a, b);
  // Neither record has a CITY, so that placeholder becomes empty.
  await market.answer({ path }, { text: '<p onclick="alert(1)">{NAME}{CITY}</p>' });
  const { view } = show(TemplateView, VIEW);
  expect(view.element.textContent).toBe('Loading...');
  await expect.poll(paragraphs).toEqual(['<b>A</b> & Co', 'B']);
  expect(document.querySelector('[onclick]')).toBeNull();
  const [data] = await market.requests(dataRequest);
  expect(data?.fields).toMatchObject({ VIEW_ID: 'V1', __PIGGYBACKREQUEST: 'Y', FROM_CODE: 'Y' });
  expect(await market.requests({ path })).toMatchObject([{ method: 'GET', fields: {} }]);
  await market.answer(dataRequest, answerOf(b));
  view.reloadData();
  await expect.poll(paragraphs).toEqual(['B']);
});

test('business code gives the template other data, and hears when it is on the page', async () => {
  const { market, show } = await openViews(a, b);
  await market.answer({ path }, { text: '<p>{COUNT}</p>' });
  handle(VWEC.BEFORE_TEMPLATE_LOAD, (view: TemplateView, records: object[]) => {
    // splice(0) empties the list that the handler got and returns its two records, so COUNT is 2.
    // The view cloned the records into allRecords before it raised the event, so both are still
    // there at the end.
    view.applyDataToTemplate(view, { COUNT: records.splice(0).length });
  });
  // The mock reads the page at the moment of the call, so the result "2" shows that the event
  // comes after the drawing.
  const onDrawn = vi.fn(paragraphs);
  handle(VWEC.AFTER_TEMPLATE_LOAD, onDrawn);
  const { view } = show(TemplateView, VIEW);
  await expect.poll(() => onDrawn.mock.results).toMatchObject([{ value: ['2'] }]);
  expect(onDrawn.mock.calls).toEqual([[view, expect.anything(), { COUNT: 2 }]]);
  expect(view.allRecords).toEqual([a, b]);
});

test('business code that fails before the drawing does not take its place', async () => {
  const { market, show } = await openViews(a, b);
  await market.answer({ path }, { text: '<p>{NAME}</p>' });
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  // The error is caught and logged, and the view counts the event as unhandled. It then draws the
  // records itself.
  handle(VWEC.BEFORE_TEMPLATE_LOAD, () => {
    throw new Error('The script has a mistake.');
  });
  show(TemplateView, VIEW);
  await expect.poll(paragraphs).toEqual(['<b>A</b> & Co', 'B']);
  expect(error).toHaveBeenCalledOnce();
});

test.each([
  ['the records fail', dataRequest, { status: 500 }, VIEW],
  ['the template fails', { path }, { status: 404 }, VIEW],
  ['there are no records', dataRequest, answerOf(), VIEW],
  ['no template is named', {}, undefined, {}],
  ['another server has the template', {}, undefined, { TEMPLATE_CONFIG: 'https://a.test/b.html' }],
])('when %s the view says that there is nothing', async (_, match, reply, VIEW_MD) => {
  const { market, show } = await openViews(a);
  if (reply) await market.answer(match, reply);
  const { view } = show(TemplateView, VIEW_MD);
  // A failed load of the records empties the view before its notice appears, so an empty text is
  // not yet the end.
  await expect.poll(() => view.element.textContent).not.toBe('Loading...');
  await untilUncovered();
  await expect.poll(() => view.element.textContent).not.toBe('');
});

test('only the newest data shows', async () => {
  const { market, show } = await openViews(a);
  await market.answer({ path }, { text: '<p>{NAME}</p>' });
  const { view } = show(TemplateView, VIEW);
  await expect.poll(paragraphs).toHaveLength(1);
  // The second request stays open until release(), so its two records arrive after the answer to
  // the third. If they were drawn, "A" would be back on the page.
  const release = await market.hold(dataRequest, answerOf(a, b));
  view.reloadData();
  await market.untilRequested(dataRequest, 2);
  await market.answer(dataRequest, answerOf(b));
  view.reloadData();
  await expect.poll(paragraphs).toEqual(['B']);
  await release();
  await market.untilAnswered();
  expect(paragraphs()).toEqual(['B']);
});
