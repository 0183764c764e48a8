import type { Context } from '../../core/marketplace';
import { forSignedOn } from '../../core/sessions/signedOn';
import { perUser } from '../../core/state';
import type { Answer } from '../../core/transport/answer';
import { html, notFound, page, signOnFirst } from '../../core/transport/page';

interface Mail {
  subject: string;
  recipient: string;
  file: Answer;
}

const mailsOf = perUser((): Mail[] => []);

/** The sample sends no mail. It only shows the user what this would have been. */
export function sendMail(context: Context, mail: Mail): void {
  mailsOf(context).push(mail);
}

const entry = ({ subject, recipient }: Mail, index: number) =>
  html`<li><a href="?MAIL=${String(index)}">${subject}</a> to ${recipient}</li>`;

/** Lists what the user has sent, the newest first, or shows the file of one mail. */
export const sentMail = forSignedOn(({ fields }, context) => {
  const mails = mailsOf(context);
  if (fields.MAIL) return mails[Number(fields.MAIL)]?.file ?? notFound();
  const entries = mails.map(entry).reverse();
  return page('Sent mail', entries.length > 0 ? html`<ul>${entries}</ul>` : html`<p>None yet.</p>`);
}, signOnFirst);
