/*
 * Turns the screen record that a form sends in EXPORT_DATA into a page, a PDF or a mail. The
 * record is first flattened into lines, which both kinds of output share. A widget in the form
 * shows only the lines that exportWidget has stored for the same user, so widgets must be exported
 * before their form.
 */
import { forOwnPages } from '../../core/sessions/signedOn';
import { json } from '../../core/transport/answer';
import { objectInField } from '../../core/transport/jsonField';
import { html, page } from '../../core/transport/page';
import { pdfPage } from '../../core/transport/pdf';
import { formLines, type ScreenRecord } from './formLines';
import type { Line } from './lines';
import { sendMail } from './sentMail';

/**
 * A picture appears here as its value, the words "A picture".
 */
const lineText = ({ label, value }: Line) => (value === undefined ? label : `${label}: ${value}`);

function lineMarkup({ label, value, picture }: Line) {
  if (value === undefined) return html`<h2>${label}</h2>`;
  const shown = picture ? html`<img src="${picture}" alt="${value}" width="200">` : value;
  return html`<p><b>${label}</b><br>${shown}</p>`;
}

const takesMail = (address: string) => address.includes('@') && !/@example\.org$/i.test(address);

export const exportForm = forOwnPages(({ fields }, context) => {
  const record = objectInField<ScreenRecord>(fields, 'EXPORT_DATA');
  const title = record.windowTitle || record.parentFormId || '';
  const lines = formLines(record, context);
  if (fields.EXPORT_FORMAT === 'FORMHTML') return page(title, html`${lines.map(lineMarkup)}`);
  const file = { type: 'application/pdf', body: pdfPage(title, lines.map(lineText)) };
  if (fields.IS_EMAIL !== 'Y') return file;
  const { SEND_TO: recipient = '' } = fields;
  // Checked before sendMail, so a refused address leaves no mail in the list. A missing SEND_TO
  // becomes '' and fails for lack of an "@".
  if (!takesMail(recipient)) {
    const ERROR_MESSAGE = 'This address takes no mail.';
    return json({ STATUS: 'FAILURE', SUBJECT: title, ERROR_MESSAGE });
  }
  sendMail(context, { subject: title, recipient, file });
  return json({ STATUS: 'SUCCESS', SUBJECT: title });
});
