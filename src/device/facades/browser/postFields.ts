import { showErrorWin } from '#core/dialogs/errorWindow';
import { needs } from '#core/needs';
import { page } from '#core/server/page';
import { htmlEncode } from '#core/values/texts';
import { answerOf } from '../../container/answerOf';
import { type BrowserWindow, container } from '../../container/container';
import { webAddress } from './leaveApp';

type Fields = Record<string, string>;

/** Returns the markup of a form with these fields. */
function formWith(action: string, fields: Fields, formId: string): string {
  const inputs = Object.entries(fields).map(
    ([name, value]) =>
      `<input type="hidden" name="${htmlEncode(name)}" value="${htmlEncode(value)}">`,
  );
  return `<form id="${htmlEncode(formId)}" method="post" action="${htmlEncode(action)}">${inputs.join('')}</form>`;
}

/** The pages that follow are not the app's own, so only the first one gets the form. */
async function fillAndSend(window: BrowserWindow, form: string): Promise<void> {
  await new Promise<unknown>((loaded, fail) => {
    window.on('loadstop', loaded);
    window.on('loaderror', fail);
  });
  const code = `document.body.innerHTML = ${JSON.stringify(form)}`;
  await answerOf((filled) => window.executeScript({ code }, filled));
  window.executeScript({ code: 'document.forms[0].submit()' });
}

/**
 * Sends the form from a page of the app's own folder. From any other page, the web view would leave
 * out the session's cookie, and the answer could end the session.
 */
function sendFromWindow(form: string): BrowserWindow | undefined {
  const address = `${container.pageRoot}SendForm.html`;
  const window = container.openBrowser?.(address, '_blank', 'location=yes');
  if (!window) return undefined;
  fillAndSend(window, form).catch(() => {
    window.close();
    showErrorWin();
  });
  return window;
}

/** The page that answers replaces the app. */
function sendFromApp(action: string, fields: Fields): void {
  const form = Object.assign(document.createElement('form'), { method: 'post', action });
  for (const [name, value] of Object.entries(fields)) {
    form.append(Object.assign(document.createElement('input'), { type: 'hidden', name, value }));
  }
  document.body.append(form);
  page.goOn();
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
  if (needs.isHybrid) return sendFromWindow(formWith(action, fields, formId));
  sendFromApp(action, fields);
  return undefined;
}
