import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { page } from '#core/server/page';
import { container, type Dialogs, type Hybrid } from '../container/container';
import { loadDetailsFromXML } from '../settings/settings';
import { fetchServerScript } from './serverScript';

const request = vi.fn();

const useSettings = async (pinned: boolean) => {
  const body = `<a><metadata-servlet>MetadataServlet</metadata-servlet>
    <ssl-validation-required>${pinned}</ssl-validation-required>
    <certificate-fingerprint>${'ab'.repeat(20)}</certificate-fingerprint></a>`;
  await commands.answerRequests('/Hybrid.xml', { body });
  loadDetailsFromXML();
};

beforeEach(() => {
  localStorage.setItem('appUrl', `${location.origin}/fulfilment/`);
  vi.spyOn(page, 'replace').mockImplementation(() => {});
  const PinnedHTTPS = class {
    request = request;
  };
  container.hybrid = { ...container.hybrid, PinnedHTTPS } as unknown as Hybrid;
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.clearAllMocks();
  localStorage.clear();
});

const script = 'var help = "<html> is a tag";';
const signOnPage = '\n<!DOCTYPE html><html>Sign on</html>';

test('the web view fetches a script', async () => {
  await useSettings(false);
  await commands.answerRequests('/MetadataServlet', { body: script });
  expect(await fetchServerScript('INIT')).toBe(script);
  const [seen] = await commands.requestsSeen('/MetadataServlet');
  expect(seen).toMatchObject({
    method: 'GET',
    url: `${location.origin}/fulfilment/MetadataServlet?module=INIT`,
  });
});

test("a service worker of another firm's site can't answer with the script of an earlier session", async () => {
  await useSettings(false);
  vi.spyOn(navigator.serviceWorker, 'controller', 'get').mockReturnValue({} as ServiceWorker);
  await commands.answerRequests('/MetadataServlet', { body: script });
  await fetchServerScript('PREFERENCES');
  await new Promise((later) => setTimeout(later, 2));
  await fetchServerScript('PREFERENCES');
  const addresses = (await commands.requestsSeen('/MetadataServlet')).map(({ url }) => url);
  expect(new Set(addresses).size).toBe(2);
  for (const address of addresses) {
    expect(new URL(address).searchParams.get('module')).toBe('PREFERENCES');
  }
});

test.each([
  [{ status: 500, body: script }, 'The server answered with status 500'],
  [{ body: ' \n' }, 'The answer is empty.'],
  [{ drop: true }, /./],
])('%j is a failed load', async (reply, problem) => {
  await useSettings(false);
  await commands.answerRequests('/MetadataServlet', reply);
  await expect(fetchServerScript('INIT')).rejects.toThrow(problem);
});

test.each([
  ['has signed on', 'index.html#SESSION_ENDED'],
  ['has never signed on, or has logged out', 'index.html'],
])(
  'a page in place of the script leads whoever %s to %s, and the start goes no further',
  async (user, landingPage) => {
    page.isLoggedOut = false;
    if (user === 'has signed on') localStorage.setItem('response', 'sealed');
    await useSettings(false);
    await commands.answerRequests('/MetadataServlet', { body: signOnPage });
    const settled = vi.fn();
    fetchServerScript('INIT').then(settled, settled);
    await vi.waitFor(() => expect(page.replace).toHaveBeenCalledOnce());
    expect(page.replace).toHaveBeenCalledWith(landingPage);
    expect(settled).not.toHaveBeenCalled();
  },
);

test('a script from another server than the one asked is refused', async () => {
  await useSettings(false);
  await commands.answerRequests('/MetadataServlet', { body: script });
  vi.spyOn(XMLHttpRequest.prototype, 'responseURL', 'get').mockReturnValue('http://elsewhere/x');
  await expect(fetchServerScript('JSRBL')).rejects.toThrow('The answer came from another server.');
});

test('the certificate check stands before the same script when it is on', async () => {
  await useSettings(true);
  request.mockImplementation((_options, done) =>
    done(undefined, { statusCode: 200, body: script }),
  );
  expect(await fetchServerScript('PREFERENCES')).toBe(script);
  expect(request.mock.calls[0]?.[0]).toMatchObject({
    method: 'POST',
    path: '/fulfilment/MetadataServlet',
    headers: { 'Content-type': 'application/x-www-form-urlencoded' },
    body: 'module=PREFERENCES',
  });
  request.mockImplementation((_options, done) => done('CONNECTION_NOT_SECURE'));
  const confirm = vi.fn<Dialogs['confirm']>();
  container.dialogs = { confirm, prompt: vi.fn() };
  const settled = vi.fn();
  for (const module of ['PREFERENCES', 'INIT'] as const) {
    fetchServerScript(module).then(settled, settled);
  }
  await vi.waitFor(() => expect(confirm).toHaveBeenCalledOnce());
  expect(confirm.mock.lastCall?.[0]).toBe('Connection is not Secure');
  confirm.mock.lastCall?.[1](0);
  expect(page.replace).toHaveBeenCalledExactlyOnceWith('index.html');
  expect(settled).not.toHaveBeenCalled();
});

test('the pinned client has 60 seconds to answer, too', async () => {
  await useSettings(true);
  request.mockImplementation(() => {});
  vi.useFakeTimers();
  const failure = vi.fn();
  fetchServerScript('INIT').catch(failure);
  await vi.advanceTimersByTimeAsync(59_999);
  expect(failure).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(failure).toHaveBeenCalledOnce();
});
