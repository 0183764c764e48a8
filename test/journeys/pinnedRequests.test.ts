/*
 * Starts the app against a server that has its own certificate, with settings that name the
 * fingerprint to expect. The expectation has to be set before the app starts. What counts is which
 * script requests reach the server: three with the right certificate, none with another.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { makeCertificate } from '#server/core/transport/certificate';
import { type App, openApp } from './app';
import { changeSettings } from './settings';

const certificate = makeCertificate();
let app: App;

beforeEach(async () => {
  app = await openApp({ certificate });
});
afterEach(() => app.close());

/**
 * Writes the fingerprint with spaces for colons, so AB:CD becomes AB CD; the app has to recognise
 * the certificate in this form too.
 */
const expectCertificate = ({ sha256 }: { sha256: string }) =>
  changeSettings(app.server, {
    'ssl-validation-required': 'true',
    'certificate-fingerprint': sha256.replaceAll(':', ' '),
  });

const scriptRequests = () =>
  app.server.requests.filter(({ path }) => path === '/fulfilment/MetadataServlet');

const hasStarted = () =>
  app.page.waitForFunction('globalThis.vq?.workspace?.metadata?.getController()');

it('the start-up scripts come from the server with the expected certificate', async () => {
  expectCertificate(certificate);
  await app.startAtHome();
  await hasStarted();
  const requests = scriptRequests().map(({ method, query, fields }) => ({ method, query, fields }));
  expect(requests).toHaveLength(3);
  // The requests may arrive in any order, so each module is looked for in the whole list. The
  // empty query shows that the module's name travels in the body.
  for (const module of ['PREFERENCES', 'INIT', 'JSRBL']) {
    expect(requests).toContainEqual({ method: 'POST', query: '', fields: { module } });
  }
  expect(app.errors).toEqual([]);
});

it('a server with another certificate is asked for nothing, and the user reads why', async () => {
  // A newly made certificate has another fingerprint than the one the server was started with.
  expectCertificate(makeCertificate());
  await app.startAtHome();
  const alert = app.page.getByRole('dialog').filter({ hasText: 'Connection is not Secure' });
  await alert.getByRole('button').first().click();
  await app.page.waitForURL('**/index.html');
  expect(scriptRequests()).toEqual([]);
});
