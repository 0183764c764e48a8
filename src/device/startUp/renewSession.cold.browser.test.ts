import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { defaultPreferences, defaultSystemPreferences } from '#core/needs';
import { vq } from '#core/root';
import { page } from '#core/server/page';
import { replace } from '#test/replace';
import { loadDetailsFromXML } from '../settings/settings';
import { isLatestSignOn, joinLatestSignOn, readSignOnAnswer } from '../signOn/signOnAnswer';
import './loadToken';
import './renewSession';

/** Holds settings as the layer above does, so that a script can set them. */
function holder(initial: Record<string, unknown>) {
  const settings = { ...initial };
  return {
    getSettings: () => ({ ...settings }),
    setSettings: (given: object) => void Object.assign(settings, given),
    getCSRFUniqueId: () => settings.getCSRFUniqueId as string | null,
    getLoggedInUserName: () => settings.getLoggedInUserName as string | null,
  };
}

let system: ReturnType<typeof holder>;
let user: ReturnType<typeof holder>;

beforeEach(async () => {
  system = holder({ getCSRFUniqueId: 'T1' });
  replace(vq, 'systempreferences', { ...defaultSystemPreferences, ...system });
  user = holder({ getLoggedInUserName: 'Asha' });
  replace(vq, 'preferences', { ...defaultPreferences, ...user });
  replace(vq, 'userDetails', { userId: 'U1' });
  replace(page, 'isTakenOver', false);
  vi.spyOn(page, 'replace').mockReturnValue();
  localStorage.setItem('appUrl', `${location.origin}/fulfilment/`);
  const body = '<a><metadata-servlet>MetadataServlet</metadata-servlet></a>';
  await commands.answerRequests('/Hybrid.xml', { body });
  loadDetailsFromXML();
});

const preferences = (token: string, userName = 'Asha') => ({
  body: `vq.systempreferences.setSettings({ getCSRFUniqueId: '${token}' });
    vq.preferences.setSettings({ getLoggedInUserName: '${userName}' });`,
});
const signedOff = { body: '<html>Sign on</html>' };
const details = (userDetails: object) => ({ body: JSON.stringify({ JSON_MAP: { userDetails } }) });

test.each([
  ['the same user', preferences('T2', 'Asha Rao'), details({ userId: 'U1' }), 'renewed', 'T2'],
  ['a namesake', preferences('T2'), details({ userId: 'U2' }), 'otherUser', 'T1'],
  ['a user without an id', preferences('T2'), details({}), 'ended', 'T1'],
  ['nobody', signedOff, details({}), 'ended', 'T1'],
  ['the same session', preferences('T1'), details({ userId: 'U1' }), 'ended', 'T1'],
])('with %s signed on, %j and %j mean "%s"', async (who, script, answer, renewal, token) => {
  await readSignOnAnswer();
  localStorage.setItem('response', `The sign-on of ${who}`);
  await commands.answerRequests('/MetadataServlet', script);
  await commands.answerRequests('/WidgetControllerServlet', answer);
  expect(await vq.env.renewSession?.()).toBe(renewal);
  // The screens are drawn with the page's own settings.
  expect([system.getCSRFUniqueId(), user.getLoggedInUserName()]).toEqual([token, 'Asha']);
  // A logout of this page may only end a session that it has joined.
  expect(isLatestSignOn()).toBe(renewal === 'renewed');
  const seen = await commands.requestsSeen('/WidgetControllerServlet');
  const isAsked = token === 'T2' || script.body.includes('T2');
  expect(seen.map(({ body }) => new URLSearchParams(body).get('_asywnmb'))).toEqual(
    isAsked ? ['T2'] : [],
  );
});

test('a server that gives no preferences holds nobody up', async () => {
  await commands.answerRequests('/MetadataServlet', { status: 500 });
  await expect(vq.env.renewSession?.()).rejects.toThrow('500');
  await commands.answerRequests('/MetadataServlet', { body: '', held: true });
  vi.useFakeTimers();
  const renewal = expect(vq.env.renewSession?.()).rejects.toThrow('No answer');
  await vi.advanceTimersByTimeAsync(10_000);
  await renewal;
  vi.useRealTimers();
  await commands.releaseAnswers('/MetadataServlet');
});

test.each([
  ['its user', 'Asha', 'the same', preferences('T2'), 'T2', false],
  ['another user', 'Asha', 'the same', preferences('T2', 'Vikram'), undefined, true],
  ['a user without a name', null, 'the same', preferences('T2'), 'T2', false],
  ['somebody in place of such a user', null, 'a later one', preferences('T2'), undefined, true],
  ['nobody', 'Asha', 'the same', signedOff, undefined, false],
])(
  'after a start without a network, the page finds %s signed on',
  async (_, getLoggedInUserName, signOn, script, token, isTakenOver) => {
    system.setSettings({ getCSRFUniqueId: null });
    user.setSettings({ getLoggedInUserName });
    localStorage.setItem('response', 'the same');
    joinLatestSignOn();
    localStorage.setItem('response', signOn);
    await commands.answerRequests('/MetadataServlet', script);
    expect(await vq.env.loadToken?.()).toBe(token);
    expect([system.getCSRFUniqueId(), page.isTakenOver]).toEqual([token ?? null, isTakenOver]);
  },
);
