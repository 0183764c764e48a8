/**
 * Logins and logouts go through the web view even when the phone checks certificates, because the
 * session cookie must live there. Without an answer the status is 0.
 */
export async function post(address: string, form?: URLSearchParams) {
  try {
    const answer = await fetch(address, { method: 'POST', body: form });
    return { status: answer.status, text: await answer.text() };
  } catch {
    return { status: 0, text: '' };
  }
}
