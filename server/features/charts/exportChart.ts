/*
 * Answers a chart's export with the file itself if the request comes from a form, and otherwise
 * mails the file and reports that as JSON.
 */
import { nameOf } from '../../builders/widgets';
import type { Route } from '../../core/feature';
import { forOwnPages } from '../../core/sessions/signedOn';
import { json } from '../../core/transport/answer';
import { notFound } from '../../core/transport/page';
import { exportFile, isFromForm } from '../documents/exportFile';
import { sendMail } from '../documents/sentMail';

/**
 * The file is made before the mail is sent, so a failed export sends nothing. An unknown widget
 * ends as not found before either.
 */
const mailChart = forOwnPages(async (request, context) => {
  const { fields } = request;
  const widget = context.widgets.get(fields.WIDGET_ID ?? '');
  if (!widget) return notFound();
  // The id serves as the subject if the widget has no name.
  const SUBJECT = nameOf(widget, context.texts) || widget.id;
  const file = await exportFile(request, context);
  // An empty SEND_TO counts as absent, and the mail then goes to the user's own address.
  const recipient = String(fields.SEND_TO || context.user.details.userDetails.primaryEmail);
  sendMail(context, { subject: SUBJECT, recipient, file });
  return json({ STATUS: 'SUCCESS', SUBJECT });
});

/** On the phone the chart is sent by mail, and on the desktop the file opens. */
export const exportChart: Route = (request, marketplace) =>
  (isFromForm(request) ? exportFile : mailChart)(request, marketplace);
