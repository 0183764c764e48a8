/*
 * Uploads here go out from a real browser page to canned server answers, and the tests compare
 * what `getResponse` receives with what the bar shows. The page is rebuilt before each case, and
 * the logger is muted because `upload` logs both stored and failed files.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { page } from '#core/server/page';
import type { UploadAnswer } from '#forms/uploads/uploadAnswer';
import { holdTimers } from '#test/waiting';
import { upload } from './upload';

/**
 * Looked up at each call, since the element is replaced before each case.
 */
const bar = () => document.querySelector<HTMLElement>('[data-item-id="vqUpload-progress-bar"]');

beforeEach(() => {
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  vi.spyOn(LOGGER, 'info').mockReturnValue();
  document.body.innerHTML = '<p><span data-item-id="vqUpload-progress-bar"></span></p>';
});

const stored = { response: { FileData: [{ success: 'a.pdf' }] } };
const refused = { response: { FileData: [{ error: 'Too large' }], error: 'Too large' } };

// A 413 is a certain failure, so `isLost` is false. After a 500, a dropped connection or an
// unreadable body, the server may still have stored the files, so it is true.
it.each<[object, UploadAnswer, string]>([
  [{ body: JSON.stringify(stored) }, stored, '100%'],
  [{ body: JSON.stringify(refused) }, refused, ''],
  [{ body: '{"response":{}}' }, { response: {} }, ''],
  [{ body: 'oops' }, { success: false, isLost: true }, ''],
  [{ status: 413 }, { success: false, isLost: false }, ''],
  [{ status: 500 }, { success: false, isLost: true }, ''],
  [{ drop: true }, { success: false, isLost: true }, ''],
])('an upload answered by %o', async (answer, expected, shown) => {
  await commands.answerRequests('/upload', answer);
  // Holds back the delayed fill of the bar, so that it runs only after the text has been cleared
  // below.
  holdTimers();
  const data = new FormData();
  data.set('file', new File(['text'], 'a.pdf'));
  const given = await new Promise<UploadAnswer>((getResponse) =>
    upload({ data, url: '/upload', progressBar: document.body, getResponse }),
  );
  expect(given).toEqual(expected);
  // Small files are sent in one step, and that alone would fill the bar.
  Object.assign(bar() ?? {}, { textContent: '' });
  vi.runAllTimers();
  expect(bar()?.textContent).toBe(shown);
});

it.each(['{"Status":"Session invalid"}', '<html><body>Sign on</body></html>'])(
  'an upload answered by %s leaves the ended session',
  async (body) => {
    // The reset drops calls counted in the case before, which would break the check for a single
    // call.
    const open = vi.spyOn(page, 'replace').mockReset().mockReturnValue();
    await commands.answerRequests('/upload', { body });
    const getResponse = vi.fn();
    await upload({ data: new FormData(), url: '/upload', progressBar: document.body, getResponse });
    expect(open).toHaveBeenCalledOnce();
    expect(getResponse).toHaveBeenCalledExactlyOnceWith({ success: false, isRefused: true });
  },
);
