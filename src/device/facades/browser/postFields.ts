import { needs } from '#core/needs';
import { page } from '#core/server/page';
import { htmlEncode } from '#core/values/texts';
import { type BrowserWindow, container } from '../../container/container';
import { webAddress } from './leaveApp';

type Fields = Record<string, string>;

/** Browsers encode only bytes, but the values may contain any characters. */
const toBase64 = (text: string): string =>
  btoa(Array.from(new TextEncoder().encode(text), (byte) => String.fromCharCode(byte)).join(''));

/** Returns the address of a page that sends its form as soon as it has loaded. */
function sendingPage(action: string, fields: Fields, formId: string): string {
  const inputs = Object.entries(fields).map(
    ([name, value]) =>
      `<input type="hidden" name="${htmlEncode(name)}" value="${htmlEncode(value)}">`,
  );
  const markup = `<!doctype html><meta charset="utf-8">
    <form id="${htmlEncode(formId)}" method="post" action="${htmlEncode(action)}">${inputs.join('')}</form>
    <script>addEventListener('load', () => document.forms[0].submit())</script>`;
  return `data:text/html;charset=utf-8;base64,${toBase64(markup)}`;
}

/** The page that answers replaces the app. */
function sendFromApp(action: string, fields: Fields): void {
  const form = Object.assign(document.createElement('form'), { method: 'post', action });
  for (const [name, value] of Object.entries(fields)) {
    form.append(Object.assign(document.createElement('input'), { type: 'hidden', name, value }));
  }
  document.body.append(form);
  page.isGoingOn = true;
  form.submit();
  form.remove();
}

/**
 * Posts fields to a page of another service. In a browser, that page replaces the app. On the
 * phone, it opens in the returned window. Only web addresses are accepted.
 */
export function postFields(
  address: string,
  fields: Fields,
  formId = '',
): BrowserWindow | undefined {
  const action = webAddress(address);
  if (!action) return undefined;
  if (needs.isHybrid) {
    return container.openBrowser?.(sendingPage(action, fields, formId), '_blank', 'location=yes');
  }
  sendFromApp(action, fields);
  return undefined;
}
