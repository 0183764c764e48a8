import { withinLoadLimit } from '#core/startup/loadLimit';

/**
 * Logins and logouts go through the web view even if the phone checks certificates, because the web
 * view needs the session cookie. If there is no answer in time, the status is 0.
 */
export function post(address: string, form?: URLSearchParams) {
  const send = async () => {
    const answer = await fetch(address, { method: 'POST', body: form });
    return { status: answer.status, text: await answer.text() };
  };
  return withinLoadLimit(send()).catch(() => ({ status: 0, text: '' }));
}
