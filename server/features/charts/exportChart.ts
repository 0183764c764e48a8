import { titleOf, viewOf } from '../../builders/widgets';
import type { Route } from '../../core/feature';
import { forSignedOn } from '../../core/sessions/signedOn';
import { json } from '../../core/transport/answer';
import { notFound } from '../../core/transport/page';
import { exportFile, isFromForm } from '../documents/exportFile';

/** The sample sends no mail. It only returns the result that this would have. */
const mailChart = forSignedOn(({ fields }, context) => {
  const widget = context.widgets.get(fields.WIDGET_ID ?? '');
  if (!widget) return notFound();
  const title = titleOf(widget) ?? widget.id;
  const SUBJECT = context.texts[String(viewOf(widget)?.FLD_BUNDLE_KEY)]?.[title] ?? title;
  return json({ STATUS: 'SUCCESS', SUBJECT });
});

/** On the phone the chart is sent by mail, and on the desktop the file opens. */
export const exportChart: Route = (request, marketplace) =>
  (isFromForm(request) ? exportFile : mailChart)(request, marketplace);
