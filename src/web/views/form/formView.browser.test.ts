/*
 * Runs forms in a real browser with one shared template and a listener that records each event the
 * form raises. The open helper draws a form and waits until it has loaded, and then each case
 * starts with an empty record of events. The cases cover loading, reading and writing by item id,
 * what the user would lose on leaving, errors and the focus. Most forms here are static, which
 * keeps requests out of the way.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { formsLostWith } from '#forms/submission/standingForms';
import { element } from '#kit/document/element';
import '#kit/templateHelpers/helpers';
import type { WidgetAppConfig } from '#workspace/contract/widgetApp';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WebWidgetApp } from '../../widgets/app/widgetApp';
import { find } from '../../widgets/widgetFixture';
import { answerData, requestsSent, showView } from '../shared/viewFixture';
import type { FormView } from './formView';
import './formView';

/**
 * The three KIND buttons share one item id and are written and read as one field. One of them has
 * its type as "Radio", since the case of it mustn't matter. The text of SEND stands in an inner
 * element, so a click there has to be traced up to the link.
 */
const template = `<div>
  <input item_id="NAME" data-input="true" value="{{NAME}}"><span item_id="NAME_ERR"></span>
  <input item_id="AGREED" data-input="true" type="checkbox" value="yes">
  <input item_id="NEWS" data-input="true" type="checkbox" value="">
  <input item_id="KIND" data-input="true" type="radio" name="kind" value="G">
  <input item_id="KIND" data-input="true" type="Radio" name="kind" value="S">
  <input item_id="KIND" data-input="true" type="radio" name="kind" value="2">
  <select item_id="CITY" data-input="true"><option value="P">Pune</option></select>
  <a href="#" item_id="SEND" data-action="true"><b>Send</b></a>
</div>`;

const heard = vi.fn();

beforeEach(() => {
  // A reset also drops what an earlier case made the mock do, not only its calls.
  heard.mockReset();
  class Listener {
    raiseEvent = (...given: unknown[]) => heard(...given);
  }
  const criteria = { COMP_TYPE: 'LISTENER', WIDGET_ID: 'W1' } as const;
  VLCR.registerCmp(criteria, Listener as never);
  // The registration is shared by all cases, so it is emptied again after each one.
  onTestFinished(() => VLCR.registerCmp(criteria, undefined as never));
});

async function open(viewMd: ViewMetadata = {}, settings?: Partial<WidgetAppConfig>) {
  // The given metadata comes last, so a case can bring a template of its own.
  const md = { TEMPLATE_CONFIG: template, VIEW_DISPLAY_NM: '<i>Enquiry</i>', ...viewMd };
  const { app, host } = showView({ FLD_VIEW_TYPE: 'FORM', ...md }, settings);
  await vi.waitFor(() => expect(heard).toHaveBeenCalledWith('W1', 'FORM_LOADED'));
  // Forgets the event of the first load, so the cases count only what they cause themselves.
  heard.mockReset();
  return { host, view: (app as WebWidgetApp).renderer as unknown as FormView };
}

const names = () =>
  [...document.querySelectorAll<HTMLInputElement>('[item_id="NAME"]')].map(({ value }) => value);

it('entries count as saved when a script sends them without saying that this is a change', async () => {
  await answerData({ records: [] });
  const { host } = await open({ FLD_AUTOLOAD_IND: 'N' });
  host.classList.add('web-widget');
  const field = find('[item_id="NAME"]');
  // The event alone makes the form count as changed. The value of the field stays the same.
  const enter = () => field.dispatchEvent(new Event('change', { bubbles: true }));
  const send = () => find('[item_id="SEND"]').click();
  // Returns how many forms still have unsaved entries after a request. The listener sends a SAVE
  // as soon as the step raises an event, and the given body is the answer to it.
  const leftAfter = async (step: () => void, body: string) => {
    await commands.answerRequests('/records', { body });
    const complete = vi.fn();
    heard.mockImplementation(() => vq.ajax({ params: { INPUT_ACTION: 'SAVE' }, complete }));
    step();
    // The forms are counted only after the answer has arrived, or the result would be that of the
    // time before.
    await expect.poll(() => complete.mock.calls.length).toBeGreaterThan(0);
    heard.mockReset();
    return formsLostWith().length;
  };
  await userEvent.click(field);
  // A script may look up what the user has entered. A button may do that, too, or open a form, or be refused.
  expect(await leftAfter(enter, '{"STATUS":"SUCCESS","STOCK":12}')).toBe(1);
  // None of these answers proves that something was saved: they bring a form or other data, or
  // refuse. The entry made above therefore has to outlast all four rounds, without a new one in
  // between.
  for (const body of [
    '{"FORM":{}}',
    '{"STATUS":"SUCCESS","response":{}}',
    '{"STATUS":"ERROR"}',
    '{"success":true,"price":"12.50"}',
  ]) {
    expect([body, await leftAfter(send, body)]).toEqual([body, 1]);
  }
  for (const body of [
    '{"STATUS":"SUCCESS"}',
    '{"success":true}',
    '{"success":true,"message":"Saved","HEADER_VALUE":{}}',
  ]) {
    // The round before has counted the form as saved, so each one needs a new entry. The listener
    // does nothing at this point, as leftAfter has reset it.
    enter();
    expect([body, await leftAfter(send, body)]).toEqual([body, 0]);
  }
});

it('the template is drawn for each record, and every load tells the listener of it', async () => {
  // The first name would close the value attribute and open a tag if the template didn't escape
  // it. The empty second answer is for the reload.
  await answerData({ records: [{ NAME: '"><i>' }, { NAME: 'Asha' }] }, { records: [] });
  const uData = { VIEW_ID: 'V2', INPUT_ACTION: 'DELETE_APP' };
  const { host, view } = await open({}, { uData });
  expect(host.querySelector('.page-title')?.textContent).toBe('<i>Enquiry</i>');
  expect(names()).toEqual(['"><i>', 'Asha']);
  expect(view.store?.records.map(({ RECORD_CURR }) => RECORD_CURR)).toEqual([0, 1]);
  const [request] = await requestsSent();
  // The view id from uData goes along with the request, but its INPUT_ACTION doesn't replace the
  // one for loading.
  expect(request).toMatchObject({ VIEW_ID: 'V2', INPUT_ACTION: 'INIT_DATA_ACTION', limit: '45' });

  view.reloadData();
  await vi.waitFor(() => expect(heard.mock.calls).toEqual([['W1', 'FORM_LOADED']]));
  // Without records the template is still drawn once, with an empty field, and the listener hears
  // of it once.
  expect(names()).toEqual(['']);
});

it('the user would lose what they have entered until the server has taken it', async () => {
  const { host, view } = await open({ FLD_AUTOLOAD_IND: 'N' });
  host.classList.add('web-widget');
  const enter = () =>
    find('[item_id="NAME"]').dispatchEvent(new Event('change', { bubbles: true }));
  view.setValue('NAME', 'Asha');
  // A value that a script sets is no entry of the user, so nothing would be lost.
  expect(formsLostWith()).toEqual([]);
  enter();
  expect(formsLostWith()).toHaveLength(1);
  const [form] = formsLostWith();
  const taken = { OD_STATUS: 'SUCCESS' };
  const refusals = [{ OD_STATUS: 'FAILURE' }, { STATUS: 'ERROR' }, { TRANSACTION_ERROR: 'Down' }];
  // The empty answer and the bare request object say nothing of a success, so they count no more
  // than the refusals do.
  for (const answer of [...refusals, {}, new XMLHttpRequest()]) form?.handleAnswer?.(answer);
  find('[item_id="SEND"]').click();
  // Pressing the button isn't enough either. Only an answer can settle the entries.
  expect(formsLostWith()).toEqual([form]);
  // Each of these three settles the entries by itself. The entry at the end of a round is there
  // for the next one to settle, and the last is left for the new template below.
  for (const answer of [taken, { STATUS: 'SUCCESS' }, { response: {} }]) {
    form?.handleAnswer?.(answer);
    expect(formsLostWith()).toEqual([]);
    enter();
  }
  view.loadStaticTemplate();
  // Drawing the template anew replaces the fields, and the entries go with them.
  await expect.poll(() => formsLostWith()).toEqual([]);
});

it('what a widget in a pop-up sends takes nothing along that stands in the form below it', async () => {
  const { host } = await open({ FLD_AUTOLOAD_IND: 'N' });
  host.classList.add('web-widget');
  const popup = element('div', { class: 'widget-popup' }, element('button', {}, 'Send this'));
  document.body.append(element('div', { role: 'dialog' }, popup));
  await userEvent.fill(find('[item_id="NAME"]'), 'Asha');
  // The last thing the user did was in the pop-up, so the success that follows is not about the
  // form below. The same answer counts for the form once SEND has been clicked there.
  await userEvent.click(page.getByText('Send this'));
  const [form] = formsLostWith();
  form?.handleAnswer?.({ STATUS: 'SUCCESS' });
  expect(formsLostWith()).toEqual([form]);
  await userEvent.click(find('[item_id="SEND"]'));
  form?.handleAnswer?.({ STATUS: 'SUCCESS' });
  expect(formsLostWith()).toEqual([]);
});

it('a static form sends no request, and its template has no values', async () => {
  // An answer stands ready, so a request sent by mistake would show up in the list at the end.
  await answerData({ records: [] });
  const { view } = await open({ FLD_AUTOLOAD_IND: 'N' });
  view.reloadData();
  expect(names()).toEqual(['']);
  expect(await requestsSent()).toEqual([]);
});

it('a text in the form has no fields and buttons', async () => {
  // Has the item id and both marks of a real field, so only its place inside a text of the record
  // tells it apart.
  const bait = '<input item_id="NAME" data-input="true" data-action="true" value="bait">';
  await answerData({ records: [{ NAME: 'Asha', NOTE: bait }] });
  const { view } = await open({ TEMPLATE_CONFIG: `<div>${template}{{cleanMarkup NOTE}}</div>` });
  find('[value="bait"]').click();
  // The bait stands after the real field, and a later control with the same id would overwrite the
  // value in the model. 'Asha' shows that it was left out, and the empty list that its click
  // raised nothing.
  expect([view.getModel().NAME, heard.mock.calls]).toEqual(['Asha', []]);
});

it('values are written and read by item ids, and what the user does reaches the listener', async () => {
  const { view } = await open({ FLD_AUTOLOAD_IND: 'N' });
  // MISSING has no field and is passed over. The N unticks NEWS, and a box that isn't ticked is
  // absent from the model rather than empty.
  view.setModel({ NAME: 'Asha', AGREED: 'yes', NEWS: 'N', KIND: 'S', CITY: 'P', MISSING: 1 });
  expect(view.getModel()).toEqual({ NAME: 'Asha', AGREED: 'yes', KIND: 'S', CITY: 'P' });
  // The value of AGREED is "yes", and YES doesn't match it, so the box is unticked. The number 2
  // is compared as text and finds its button. NAME and CITY aren't given and keep their values.
  view.setModel({ AGREED: 'YES', NEWS: 'Y', KIND: 2 });
  expect(view.getModel()).toEqual({ NAME: 'Asha', NEWS: 'Y', KIND: '2', CITY: 'P' });

  await userEvent.click(find('[item_id="NEWS"]'));
  // Two quick clicks reach the listener as one, so a double click can't send a form twice.
  await userEvent.dblClick(find('[item_id="SEND"] b'));
  expect(heard.mock.calls).toEqual([
    ['NEWS', 'wuxchange', 'Y'],
    ['SEND', 'wuxclick'],
  ]);

  view.updateComboRawStore('CITY', ['<b>Agra</b> &amp; Pune', 'Kochi'], ['A', 'K']);
  // New options leave nothing selected, so the first one isn't sent unseen.
  expect(view.getModel().CITY).toBe('');
  view.setValue('CITY', 'A');
  // The label is decoded but not read as markup: the tags stay visible and &amp; becomes an
  // ampersand.
  expect(find('[item_id="CITY"] option:checked').textContent).toBe('<b>Agra</b> & Pune');
});

it('a list from which the user chooses several has all of them', async () => {
  const { view } = await open({
    FLD_AUTOLOAD_IND: 'N',
    TEMPLATE_CONFIG: `<div><select item_id="DAYS" data-input="true" multiple>
      <option value="M">Monday</option><option value="T">Tuesday</option><option value="W">Wednesday</option>
    </select></div>`,
  });
  await userEvent.selectOptions(find('select'), ['M', 'W']);
  expect([view.getModel(), heard.mock.lastCall]).toEqual([
    { DAYS: ['M', 'W'] },
    ['DAYS', 'wuxchange', ['M', 'W']],
  ]);
  view.setModel({ DAYS: ['T', 'W'] });
  expect(view.getModel()).toEqual({ DAYS: ['T', 'W'] });
  // An empty text clears the choice, and the model then has an empty list and not a list with an
  // empty text.
  view.setModel({ DAYS: '' });
  expect(view.getModel()).toEqual({ DAYS: [] });
});

it('the record of a form shows to its end although it names a file, and the file chosen for another goes', async () => {
  const { view } = await open({
    FLD_AUTOLOAD_IND: 'N',
    TEMPLATE_CONFIG: `<div><input type="file" item_id="FILE" data-input="true">
      <input item_id="NAME" data-input="true" value="Asha"></div>`,
  });
  await userEvent.upload(find('[type="file"]'), new File(['1'], 'first.pdf'));
  const first = view.getModel();
  // Browsers put a made-up folder before the name of a chosen file, so only the end of the value
  // is known.
  expect(first.FILE).toContain('first.pdf');
  // Writing back the form's own values must keep the chosen file, although a script can't set the
  // value of a file field to a name.
  view.setModel(first);
  expect(view.getModel()).toEqual(first);
  // A script may only empty a file field. So the file of the first record goes, and NAME, which
  // comes after it, must still be written.
  view.setModel({ FILE: 'second.pdf', NAME: 'Ravi' });
  expect(view.getModel()).toEqual({ FILE: '', NAME: 'Ravi' });
});

it('business code may still empty a form that has gone, before it tells the user of an answer', async () => {
  const { view } = await open({ FLD_AUTOLOAD_IND: 'N' });
  view.destroy();
  // None of these calls may throw once the form is gone. The values can still be read from its
  // elements.
  view.setModel({ NAME: '' });
  view.clearInvalid('NAME');
  expect(view.getModel().NAME).toBe('');
});

it('Enter in a field leaves the user on the page', async () => {
  // A real form element with a single text field, where Enter submits even without a button.
  const TEMPLATE_CONFIG = '<form><input item_id="NAME" data-input="true"></form>';
  await open({ FLD_AUTOLOAD_IND: 'N', TEMPLATE_CONFIG });
  // Notes whether the default was already prevented when the event reached the document. If it
  // weren't, the browser would leave the page.
  const sent = vi.fn((event: Event) => event.defaultPrevented);
  document.addEventListener('submit', sent, { once: true });
  await userEvent.type(find('[item_id="NAME"]'), 'Asha{Enter}');
  expect(sent.mock.results).toMatchObject([{ value: true }]);
  expect(names()).toEqual(['Asha']);
});

it('a field shows its error and takes the focus, and hides only when it is told to', async () => {
  const { view } = await open({ FLD_AUTOLOAD_IND: 'N' });
  view.markInvalid('NAME', 'Name is &lt;missing>');
  expect(find('[item_id="NAME_ERR"]').textContent).toBe('Name is <missing>');
  expect(document.activeElement).toBe(find('[item_id="NAME"]'));
  view.clearInvalid('NAME');
  expect(find('[item_id="NAME_ERR"]').textContent).toBe('');

  const isShown = () => find('[item_id="NAME"]').checkVisibility();
  // Without a boolean the call changes nothing. A missing value doesn't mean that the field should
  // hide.
  view.setVisibleFields('NAME');
  expect(isShown()).toBe(true);
  view.setVisibleFields('NAME', false);
  expect(isShown()).toBe(false);
});

it('a form that loads or is refused late leaves the keyboard to the user who types elsewhere', async () => {
  const { view } = await open({ FLD_AUTOLOAD_IND: 'N' });
  const other = element('input');
  document.body.append(other);
  onTestFinished(() => other.remove());
  await userEvent.type(other, 'Ra');
  // The listener asks for the focus as soon as the form has loaded, while the user is still typing
  // in the other field.
  heard.mockImplementation((_id, event) => event === 'FORM_LOADED' && view.setFocus('NAME'));
  view.loadStaticTemplate();
  await expect.poll(() => heard.mock.calls).toHaveLength(1);
  view.markInvalid('NAME', 'Name is missing');
  // The keys go wherever the focus is. "Ravi" in the other field shows that neither the load nor
  // the error has moved it.
  await userEvent.keyboard('vi');
  expect([other.value, view.getModel().NAME]).toEqual(['Ravi', '']);
  // Called by itself, and not during a load, the same method does take the focus from the other
  // field.
  view.setFocus('NAME');
  expect(document.activeElement).toBe(find('[item_id="NAME"]'));
});

it('a click counts although the message above its target goes', async () => {
  const { view } = await open({ FLD_AUTOLOAD_IND: 'N' });
  heard.mockImplementation((itemId) => itemId === 'NAME' && view.clearInvalid('NAME'));
  // The message is 17 characters repeated 400 times, which is tall enough to push SEND far down.
  // When NAME loses the focus to the press on SEND, its change event clears the message and the
  // link jumps up, away from the pointer, before the button is released.
  view.markInvalid('NAME', 'Name is missing. '.repeat(400));
  await userEvent.fill(find('[item_id="NAME"]'), 'Asha');
  await userEvent.click(find('[item_id="SEND"]'));
  expect(heard.mock.lastCall).toEqual(['SEND', 'wuxclick']);
});
