import { afterEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { defaultPreferences } from '#core/needs';
import { vq } from '#core/root';
import { VarnelDeviceManager } from '../deviceData/deviceManager';
import { configuration, validateAppConfiguration } from './configurationCheck';
import { getServerIp, getServerPath, getServerPort } from './serverAddress';
import * as settings from './settings';
import { overrideFWTemplatePath } from './templatePath';

const load = async (tags: string) => {
  await commands.answerRequests('/Hybrid.xml', { body: `<settings>${tags}</settings>` });
  settings.loadDetailsFromXML();
};

afterEach(() => {
  vi.restoreAllMocks();
  localStorage.clear();
  delete vq.preferences;
});

test('the settings file is read once for the page; what it lacks is empty', async () => {
  await commands.answerRequests('/Hybrid.xml', {
    body: '<settings><qev-url>http://sso/a&amp;b/</qev-url><context-path/></settings>',
  });
  expect(settings.getQevUrl()).toBe('http://sso/a&b/');
  expect([settings.getContextPath(), settings.setting('client-id')]).toEqual(['', '']);
  expect(await commands.requestsSeen('/Hybrid.xml')).toHaveLength(1);
  await commands.answerRequests('/Hybrid.xml', { status: 404, body: 'Not found' });
  expect(settings.loadDetailsFromXML).toThrow('Hybrid.xml');
});

const sha1 = 'ab'.repeat(20);
const sha256 = 'cd'.repeat(32);
const spaced = ` ${'AB '.repeat(20)}`;

test.each([
  ['true', 'https://h/', `${spaced},${'AB:'.repeat(20)},`, ''],
  ['true', 'https://h/', sha256, ''],
  ['\n    true\n  ', 'http://h/', sha1, 'Please make sure given url is ssl enabled!'],
  ['true', 'http://h/', sha1, 'Please make sure given url is ssl enabled!'],
  ['true', 'https://h/', ' , ', 'Please make sure fingerprint present !'],
  ['true', 'https://h/', sha1.slice(1), `Invalid fingerprint ${sha1.slice(1)}`],
  [
    'true',
    'https://h/',
    `${sha1},${sha256}`,
    `All fingerprints must be of the same type. Fingerprint ${sha256} is not SHA1`,
  ],
  ['true', 'https://h/', `${sha1},${sha256},x`, 'Invalid fingerprint x'],
  ['false', 'http://h/', '', ''],
])(
  'a check with pinning %s, server %s and fingerprints "%s"',
  async (pinned, server, list, message) => {
    await load(
      `<ssl-validation-required>${pinned}</ssl-validation-required><certificate-fingerprint>${list}</certificate-fingerprint>`,
    );
    localStorage.setItem('appUrl', server);
    configuration.appValidationError = '';
    expect(validateAppConfiguration()).toBe(message === '');
    expect(configuration.appValidationError).toBe(message);
  },
);

test('people may write a fingerprint as they like', async () => {
  await load(`<certificate-fingerprint>${spaced},${sha256}</certificate-fingerprint>`);
  expect(settings.getCertficateFingerprint()).toEqual([sha1, sha256]);
});

test('an Android phone must tell its id, whatever the settings', async () => {
  const phone = VarnelDeviceManager.getInstance();
  vi.spyOn(phone, 'getPlatform').mockReturnValue('Android');
  const getDeviceID = vi.spyOn(phone, 'getDeviceID').mockReturnValue('');
  await load('<ssl-validation-required>false</ssl-validation-required>');
  expect(validateAppConfiguration()).toBe(false);
  expect(configuration.appValidationError).toMatch('Please enable the Telephone Permission');
  getDeviceID.mockReturnValue('dev-1');
  expect(validateAppConfiguration()).toBe(true);
});

test('the parts of the stored server address lead to a servlet', () => {
  localStorage.setItem('appUrl', 'https://market.example/fulfilment/');
  expect([getServerIp(), getServerPort(), `${getServerPath()}gpk`]).toEqual([
    'market.example',
    443,
    '/fulfilment/gpk',
  ]);
});

test('the templates of the framework lie in the package', () => {
  vq.preferences = { ...defaultPreferences, getTemplatesPath: () => 'theme/phone//' };
  overrideFWTemplatePath();
  expect(vq.util.getFWTemplatePath('https://h/')).toBe('fulfilment/theme/phone/');
  expect(vq.util.getFWTemplatePath(null, 'fdf//')).toBe('fulfilment/theme/phone/fdf/');
});
