/*
 * Checks in a real browser which forms a running request locks, and when leaving a part of the
 * page asks the user first. Each test begins with start, whose clicks set the record of where the
 * user has pressed, which the module keeps between calls. Real clicks are needed, as presses that
 * aren't trusted are left out of that record. Some tests hold answers back, so that the user can
 * go on to another form before the code that waits for them runs.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { leaving } from '#core/leaving/leaving';
import { longestWait } from '#core/leaving/sentParts';
import { ajax } from '#core/server/ajax';
import { fillForm } from '#forms/submission/standingFixture';
import { untilRequested } from '#test/waiting';
import { leave } from './leave';
import './answers';

/** Draws a filled form in a widget, and another one in a window that the user has opened from there. */
async function start(window = 'role="dialog"') {
  // The window stands beside the widget, not within it, so only the order of the presses tells
  // that it has opened from there.
  document.body.innerHTML = `<div data-widgetid="W"><input></div>
    <div ${window}><input><button>Send</button></div>`;
  const forms = [...document.querySelectorAll('input')].map((field) => {
    const form = fillForm(field);
    return { form, field };
  });
  const [below, above] = forms as [(typeof forms)[0], (typeof forms)[0]];
  // A press in the widget replaces whatever was pressed before, and the one in the window is added
  // to it. The other way round, the window would be forgotten.
  await userEvent.click(below.field);
  await userEvent.click(document.querySelector('button') as Element);
  return { below, above };
}

const question = () =>
  [...document.querySelectorAll('dialog[open]')].find(({ textContent }) =>
    textContent.includes('What you entered will be lost.'),
  );

test('a request that names its form locks no other one, and the user is asked before they lose that', async () => {
  const { below, above } = await start();
  // Only the form named here is locked. Without the names, both would be, as a later test shows.
  const release = leaving.beginRequest({ isChange: true, sentForms: [above.form] });
  expect([below.field.inert, above.field.inert]).toEqual([false, true]);
  leave(() => {}, below.field, true);
  expect(question()).toBeDefined();
  release();
});

test.each(['role="dialog"', 'class="form-container"'])(
  'what is sent from a window (%s) may include the form below, and leads on without a question',
  async (window) => {
    const { below } = await start(window);
    const left = vi.fn();
    // The last press was on the window's button, so the entries in both parts are up to this code.
    leave(left);
    expect(left).toHaveBeenCalled();
    const release = leaving.beginRequest({ isChange: true });
    onTestFinished(() => release());
    expect(below.field.inert).toBe(true);
  },
);

test('whoever has left a question without its answer is asked before they lose the form below it', async () => {
  const { below, above } = await start();
  const release = leaving.beginRequest({ isChange: true });
  onTestFinished(() => release());
  expect([below.field.inert, above.field.inert]).toEqual([true, true]);
  const left: string[] = [];
  const close = (name: string, part: Element) => leave(() => left.push(name), part, true);
  close('at once', above.field);
  // The argument is worked out before the clock is replaced, so time stands still at exactly the
  // longest wait from now.
  const now = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + longestWait);
  onTestFinished(() => now.mockRestore());
  close('the question', above.field);
  expect([left, question()]).toEqual([['the question'], undefined]);
  // This dialog is another one, since no open dialog had the text about lost entries just before.
  await userEvent.click(document.querySelector('dialog[open] button:last-of-type') as Element);
  close('the form', below.field);
  expect(left).toEqual(['the question']);
  expect(question()).toBeDefined();
});

test('a change that follows an answer is sent from where the user has pressed for that, not from the form they have gone on to', async () => {
  const { below, above } = await start();
  const body = '{"STATUS":"SUCCESS"}';
  // Both answers are held, so the press on the other field surely falls between the first request
  // and its success callback.
  await commands.answerRequests('/check', { body, held: true });
  await commands.answerRequests('/send', { body, held: true });
  const send = () => ajax({ url: '/send', params: {}, isChange: true });
  ajax({ url: '/check', params: {}, success: send });
  await userEvent.click(below.field);
  await commands.releaseAnswers('/check');
  await untilRequested('/send');
  // By now the latest press is in the widget. The window's form is locked only because the
  // callback runs with the origin noted when the check was sent.
  expect(above.field.inert).toBe(true);
  await commands.releaseAnswers('/send');
  await expect.poll(() => above.field.inert).toBe(false);
});

test('an answer that leads to another screen asks before the user loses what they have entered while it was on its way', async () => {
  const { below } = await start();
  const link = document.body.appendChild(document.createElement('button'));
  const left = vi.fn();
  link.addEventListener('click', () =>
    ajax({ url: '/next', params: {}, success: () => leave(left) }),
  );
  await commands.answerRequests('/next', { body: '{"STATUS":"SUCCESS"}', held: true });
  await userEvent.click(link);
  // This press has to come after the request has begun: what is entered here is no part of the
  // step that leads away.
  await userEvent.click(below.field);
  await commands.releaseAnswers('/next');
  await expect.poll(question).toBeDefined();
  expect(left).not.toHaveBeenCalled();
});

test('a page in a frame leads away from a form beside it only if the user agrees', async () => {
  const { below, above } = await start();
  // Takes away the window and its form, so that the form in the widget is the only one left to
  // lose.
  above.form.end();
  above.field.parentElement?.remove();
  await userEvent.click(below.field);
  const widget = document.body.appendChild(document.createElement('div'));
  Object.assign(widget.dataset, { widgetid: 'OTHER' });
  const frame = widget.appendChild(document.createElement('iframe'));
  const left = vi.fn();
  const pressed = vi.fn(() => leave(left));
  // The button belongs to the frame's own document and can't be found before that has loaded, so
  // the listener is in place before the content is set.
  frame.addEventListener('load', () => {
    frame.contentDocument?.querySelector('button')?.addEventListener('click', pressed);
  });
  Object.assign(frame, { title: 'Partner', srcdoc: '<button>Go on</button>' });
  // The page itself hears no press in the frame. It goes by the focus moving there while the
  // pointer is over it, and a real click brings about both.
  await page.frameLocator(page.getByTitle('Partner')).getByText('Go on').click();
  await expect.poll(() => pressed.mock.calls.length).toBe(1);
  expect(question()).toBeDefined();
  expect(left).not.toHaveBeenCalled();
});
