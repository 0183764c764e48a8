import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { page } from '#core/server/page';
import { container, type Hybrid } from '../container/container';
import { loadDetailsFromXML } from '../settings/settings';
import { fetchServerScript } from './serverScript';

const [failure, success] = [vi.fn(), vi.fn()];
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
  vi.spyOn(page, 'open').mockImplementation(() => {});
  const PinnedHTTPS = class {
    request = request;
  };
  container.hybrid = { ...container.hybrid, PinnedHTTPS } as unknown as Hybrid;
});

afterEach(() => {
  vi.restoreAllMocks();
  vi.clearAllMocks();
  localStorage.clear();
});

const script = 'var help = "<html> is a tag";';
const signOnPage = '\n<!DOCTYPE html><html>Sign on</html>';

test.each([
  ['a script', { body: script }, [[script]], [], []],
  ['a page', { body: signOnPage }, [], [], [['index.html']]],
  ['an error', { status: 500, body: script }, [], [['The server answered with status 500']], []],
  ['nothing', { drop: true }, [], [[expect.any(String)]], []],
])('the web view gets %s before the call returns', async (_name, reply, taken, failed, opened) => {
  await useSettings(false);
  await commands.answerRequests('/MetadataServlet', reply);
  fetchServerScript('INIT', failure, success);
  expect(success.mock.calls).toEqual(taken);
  expect(failure.mock.calls).toEqual(failed);
  expect(vi.mocked(page.open).mock.calls).toEqual(opened);
  const [seen] = await commands.requestsSeen('/MetadataServlet');
  expect(seen).toMatchObject({
    method: 'GET',
    url: `${location.origin}/fulfilment/MetadataServlet?module=INIT`,
  });
});

test('a script from another server than the one asked is refused', async () => {
  await useSettings(false);
  await commands.answerRequests('/MetadataServlet', { body: script });
  vi.spyOn(XMLHttpRequest.prototype, 'responseURL', 'get').mockReturnValue('http://elsewhere/x');
  fetchServerScript('JSRBL', failure, success);
  expect(success).not.toHaveBeenCalled();
  expect(failure).toHaveBeenCalledExactlyOnceWith('The answer came from another server.');
});

test('the certificate check stands before the same script when it is on', async () => {
  await useSettings(true);
  request.mockImplementation((_options, done) =>
    done(undefined, { statusCode: 200, body: script }),
  );
  fetchServerScript('PREFERENCES', failure, success);
  expect(success).toHaveBeenCalledExactlyOnceWith(script);
  expect(request.mock.calls[0]?.[0]).toMatchObject({
    method: 'POST',
    path: '/fulfilment/MetadataServlet',
    headers: { 'Content-type': 'application/x-www-form-urlencoded' },
    body: 'module=PREFERENCES',
  });
  request.mockImplementation((_options, done) =>
    done(undefined, { statusCode: 200, body: signOnPage }),
  );
  fetchServerScript('PREFERENCES', failure, success);
  expect(page.open).toHaveBeenCalledExactlyOnceWith('index.html');
  request.mockImplementation((_options, done) => done('CONNECTION_NOT_SECURE'));
  fetchServerScript('PREFERENCES', failure, success);
  expect(failure).toHaveBeenCalledExactlyOnceWith('CONNECTION_NOT_SECURE');
  expect(success).toHaveBeenCalledOnce();
});
