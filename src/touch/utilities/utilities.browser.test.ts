/*
 * Tests the helpers that scripts of the touch screens call by global names. Importing
 * `./utilities` runs the modules that attach them to `utility`, `vq` and `String.prototype`, and
 * the tests call them from there. Preferences and metadata are shared state that the hook before
 * each test leaves alone, so a test sets those that it depends on.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { vq } from '#core/root';
import { ns } from '#core/values/namespace';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { utility } from '../page/utility';
import './utilities';

beforeEach(() => {
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

// A date with slashes is cut out of its sentence and the other words are dropped. `2024-01-05`
// doesn't match that pattern, so the whole text is read by the given format. 31 February matches
// but is no date, so the text comes back unchanged. An `undefined` format falls back to the
// default.
it.each([
  [['25/12/2024'], '12/25/2024'],
  [['due on 25/12/2024, at noon'], '12/25/2024'],
  [[new Date(2024, 0, 5), undefined, 'd M Y'], '05 Jan 2024'],
  [['2024-01-05', 'Y-m-d', 'd/m/Y'], '05/01/2024'],
  [['31/02/2024'], '31/02/2024'],
  [['soon'], 'soon'],
  [[''], ''],
  [[undefined], ''],
])('the date %j becomes %s', (given, expected) => {
  expect(utility.formatDate(...(given as [string]))).toBe(expected);
});

it('a date has a year, a month and a day', () => {
  expect(utility.splitDate('05/01/2024')).toEqual([2024, '01', '05']);
  // With `false`, the month keeps the count from zero that `Date` uses, so January is `00`.
  expect(utility.splitDate(new Date(2024, 0, 5), false)).toEqual([2024, '00', '05']);
  expect(utility.splitDate()).toHaveLength(3);
  expect(utility.splitDate('31/02/2024')).toBeUndefined();
});

// Versions compare number by number: 4.4.2 itself is still refused, 4.4.4 is newer, and 10 is
// above 4 although it sorts before it as plain text. Without an Android version the answer is
// true.
it.each([
  ['Android 4.4.2;', false],
  ['Android 4.3', false],
  ['Android 4.4.4', true],
  ['Android 10; K', true],
  ['iPhone', true],
])('%s can layer what moves: %s', (userAgent, expected) => {
  systemPreferences.setHybrid('true');
  expect(utility.isTranslateZSupported(userAgent)).toBe(expected);
  // Outside a hybrid app the user agent isn't read at all.
  systemPreferences.setHybrid('false');
  expect(utility.isTranslateZSupported(userAgent)).toBe(true);
});

// `S` stands for a space and `N` for no separator. An empty middle part keeps both separators,
// hence `%m//%Y`.
it.each([
  ['dd', '/', 'MM', '/', 'yyyy', '%d/%m/%Y'],
  ['D', 'S', 'MMM', 'S', 'yy', '%-d %b %g'],
  ['yyyy', 'N', 'M', 'N', 'MMMM', '%Y%-m%B'],
  ['MM', '/', '', '/', 'yyyy', '%m//%Y'],
])('%s %s %s %s %s is %s in percent codes', (one, first, two, second, three, expected) => {
  preferences.setDateFormatJson({
    datePositionOne: one,
    dateSeparatorOne: first,
    datePositionTwo: two,
    dateSeparatorTwo: second,
    datePositionThree: three,
  });
  expect(vq.datePreferences.getParsedDateFormat()).toBe(expected);
});

it('an attachment is asked for with the token of the session, and a failure stops nobody', () => {
  workspaceMetadata.setContextRoot('/fulfilment/');
  preferences.setexportServletPath('ExportServlet');
  systemPreferences.setCSRFKeyName('token');
  systemPreferences.setCSRFUniqueId('T1');
  // The mock keeps the page from navigating and inspects the form at the moment it is sent, as the
  // form is gone afterwards. It is a `function` because it needs the form as `this`.
  const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(function (
    this: HTMLFormElement,
  ) {
    expect([new URL(this.action).pathname, this.target]).toEqual([
      '/fulfilment/ExportServlet',
      '_blank',
    ]);
    expect(Object.fromEntries(new FormData(this))).toMatchObject({
      PAGE_CODE_TYPE: 'FILE_DOWNLOAD',
      BUNDLE_KEY: 'fulfilment',
      REFERENCE_NUMBER: 'R<1>',
      token: 'T1',
    });
  });
  const { exportHandler } = ns('vq.app') as { exportHandler: { execute(given: object): void } };
  exportHandler.execute({ bundleKey: 'fulfilment', attachmentRefNumber: 'R<1>' });
  expect(submit).toHaveBeenCalledOnce();
  expect(document.querySelector('form')).toBeNull();
  // An error from the browser must neither reach the caller nor leave the form behind in the page.
  submit.mockImplementation(() => {
    throw new Error('Not allowed');
  });
  exportHandler.execute({ attachmentRefNumber: 'R2' });
  expect(document.querySelector('form')).toBeNull();
});

it.each([
  ['a.js,b.js,c.js', ['33', '67', '100']],
  ['a.js', ['', '', '']],
])('the download of %s shows %j', (urls, expected) => {
  document.body.innerHTML = '<p id="progressText"></p>';
  const { progressBar: Bar } = ns('vq.lib') as {
    progressBar: new (config: object) => { updateProgress(count: number): void };
  };
  const bar = new Bar({ urls });
  // Each update overwrites the same element, so its text is read before the next one.
  const texts = [1, 2, 3].map((count) => {
    bar.updateProgress(count);
    return document.querySelector('#progressText')?.textContent;
  });
  expect(texts).toEqual(expected);
});

it('a text knows its width, and markup in it counts as text', () => {
  expect('mmmm'.visualLength()).toBeGreaterThan('ii'.visualLength());
  expect('<b>m</b>'.visualLength()).toBeGreaterThan('m'.visualLength());
});

it('upright, a field gives up the focus', () => {
  document.body.innerHTML = '<input>';
  const input = document.querySelector('input') as HTMLInputElement;
  // The field gets the focus anew before each turn, so the results don't depend on their order.
  // The listener acts only in Chrome and Opera, so the second result needs one of these.
  const turn = (type: string) => {
    vi.spyOn(screen.orientation, 'type', 'get').mockReturnValue(type as OrientationType);
    input.focus();
    window.dispatchEvent(new Event('orientationchange'));
    return document.activeElement === input;
  };
  expect([turn('landscape-primary'), turn('portrait-primary')]).toEqual([true, false]);
});

it('a phone that does not tell how it is held turns without an error', () => {
  vi.spyOn(screen, 'orientation', 'get').mockReturnValue(undefined as never);
  const errors: string[] = [];
  // An error thrown in a listener doesn't come out of `dispatchEvent`. The window reports it as an
  // `error` event, so the test collects those.
  const note = ({ message }: ErrorEvent) => errors.push(message);
  window.addEventListener('error', note);
  window.dispatchEvent(new Event('orientationchange'));
  window.removeEventListener('error', note);
  expect(errors).toEqual([]);
});

it('finds the details of the row around an open menu', () => {
  document.body.innerHTML = '<table><tr class="row-details"><td><b>N-001</b></td></tr></table>';
  vq.contextAppPanel = document.querySelector('b') as HTMLElement;
  utility.performUtilityOperations();
  expect(vq.contextTree?.toArray()).toEqual([document.querySelector('tr')]);
});
