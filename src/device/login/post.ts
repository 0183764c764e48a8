import { withinLoadLimit } from '#core/startup/loadLimit';

/**
 * Logins and logouts go through the web view even when the phone checks certificates, because the
 * session cookie must live there. Without an answer in time the status is 0.
 */
export function post(address: string, form?: URLSearchParams) {
  const send = async () => {
    const answer = await fetch(address, { method: 'POST', body: form });
    return { status: answer.status, text: await answer.text() };
  };
  return withinLoadLimit(send()).catch(() => ({ status: 0, text: '' }));
}
