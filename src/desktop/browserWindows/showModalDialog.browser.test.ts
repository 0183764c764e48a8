import { beforeEach, expect, test, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { systemPreferences } from '#metadata/preferences/preferences';
import { pageWindows } from '../toolkit/windows/windowGroup';
import './showModalDialog';

const startTimer = vi.fn();
const onClose = vi.fn();
const closing = { onCloseMethodRequired: true, methodIndex: 1, arguments: ['A', 7] };

/** The page answers with the first text among its arguments. */
const body = `<script>
  addEventListener('message', ({ data }) => {
    parent.received.push(data);
    const answer = data.find((one) => typeof one === 'string');
    if (answer) parent.postMessage(answer, '*');
  });
</script>`;

beforeEach(async () => {
  await page.viewport(1200, 800);
  await commands.answerRequests('/choose.jsp', { body, contentType: 'text/html' });
  vi.spyOn(systemPreferences, 'getIdleSessionTimeoutInSeconds').mockReturnValue(900 as never);
  Object.assign(globalThis, { received: [] });
  Object.assign(vq, { startTimer });
  vi.clearAllMocks();
});

test('a dialog that the user closes runs the method that its arguments name', async () => {
  onClose.mockImplementationOnce(() => {
    throw new Error('No such order');
  });
  vq.showModalDialog('/choose.jsp', [closing, onClose], 'dialogWidth:500px;dialogHeight:300px');
  await expect.poll(() => globalThis).toHaveProperty('received', [[closing, null, 900]]);
  expect(pageWindows.getActive()?.getWidth()).toBe(500);
  // Messages from other pages than the one in the frame are ignored.
  window.postMessage('forged', '*');
  await userEvent.click(page.getByRole('button', { name: 'Close' }));
  expect([onClose.mock.calls, startTimer.mock.calls.length]).toEqual([[['A', 7]], 1]);
});

test('an answer closes the dialog, and a warning opens it again with the same arguments', async () => {
  const goOn: (() => void)[] = [];
  vq.showTimeoutWarningMessage = (next) => goOn.push(next);
  vq.showModalDialog('/choose.jsp', [closing, onClose, 'show_warning_message']);
  await expect.poll(() => goOn.length).toBe(1);
  expect([pageWindows.windows, startTimer.mock.calls]).toEqual([[], []]);
  goOn[0]?.();
  await expect.poll(() => goOn.length).toBe(2);
  const values = [closing, null, 'show_warning_message', 900];
  expect(globalThis).toHaveProperty('received', [values, values]);

  vq.showModalDialog('/choose.jsp', [closing, onClose, 'CHOSEN']);
  await expect.poll(() => startTimer.mock.calls.length).toBe(1);
  expect([pageWindows.windows, onClose.mock.calls]).toEqual([[], []]);
});
