import { LOGGER } from '#core/log/logger';
import { page } from '#core/server/page';
import type { RequestParams } from '#core/server/requestConfig';
import { leaveSession } from '#core/server/sessionEnd';
import { noteSession } from '#core/server/sessionRenewal';
import { isLatestSignOn } from '#device/signOn/signOnAnswer';
import { withCsrfToken } from '#forms/exportServlet';

/** Callers go on if the browser refuses to send the fields. */
function post(action: string, fields: RequestParams): void {
  const form = document.createElement('form');
  Object.assign(form, { action, method: 'post', target: '_blank', hidden: true });
  for (const [name, value] of Object.entries(fields)) {
    const input = document.createElement('input');
    Object.assign(input, { type: 'hidden', name, value: String(value ?? '') });
    form.append(input);
  }
  document.body.append(form);
  try {
    form.submit();
  } catch (error) {
    LOGGER.info('Already temprary form Deleted', error);
  }
  form.remove();
}

async function postInLatestSession(action: string, fields: RequestParams): Promise<void> {
  await noteSession()();
  if (page.isTakenOver) leaveSession();
  else post(action, withCsrfToken(fields));
}

/**
 * The document opens in a new window, so that the app's screen stays. Nobody hears there if the server refuses the
 * session's token, so that is renewed before if somebody has signed on since.
 */
export function postInNewWindow(action: string, fields: RequestParams): void {
  if (isLatestSignOn()) post(action, fields);
  else void postInLatestSession(action, fields);
}
