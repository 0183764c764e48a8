import { forSignedOn } from '../../core/sessions/signedOn';
import { type Answer, json } from '../../core/transport/answer';
import { objectInField } from '../../core/transport/jsonField';
import { html, page } from '../../core/transport/page';
import { pdfPage } from '../../core/transport/pdf';
import { formLines, type ScreenRecord } from './formLines';
import type { Line } from './lines';

const lineText = ({ label, value }: Line) => (value === undefined ? label : `${label}: ${value}`);

const lineMarkup = ({ label, value }: Line) =>
  value === undefined ? html`<h2>${label}</h2>` : html`<p><b>${label}</b><br>${value}</p>`;

/** The sample sends no mail. It only returns the result that this would have. */
function mailAnswer(SUBJECT: string, recipient = ''): Answer {
  const isRefused = !recipient.includes('@') || /@example\.org$/i.test(recipient);
  return json(
    isRefused
      ? { STATUS: 'FAILURE', SUBJECT, ERROR_MESSAGE: 'This address takes no mail.' }
      : { STATUS: 'SUCCESS', SUBJECT },
  );
}

export const exportForm = forSignedOn(({ fields }, context) => {
  const record = objectInField<ScreenRecord>(fields, 'EXPORT_DATA');
  const title = record.windowTitle || record.parentFormId || '';
  if (fields.IS_EMAIL === 'Y') return mailAnswer(title, fields.SEND_TO);
  const lines = formLines(record, context);
  if (fields.EXPORT_FORMAT === 'FORMHTML') return page(title, html`${lines.map(lineMarkup)}`);
  return { type: 'application/pdf', body: pdfPage(title, lines.map(lineText)) };
});
