import { LOGGER } from '#core/log/logger';
import type { RequestParams } from '#core/server/requestConfig';

/**
 * The document opens in a new window, so that the app's screen stays. Callers go on if the browser
 * refuses to send the fields.
 */
export function postInNewWindow(action: string, fields: RequestParams): void {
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
