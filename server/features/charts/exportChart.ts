import { titleOf, viewOf } from '../../builders/widgets';
import { forSignedOn } from '../../core/sessions/signedOn';
import { json } from '../../core/transport/answer';
import { notFound } from '../../core/transport/page';

/** The sample makes and sends no document of a chart. It only says how that would have gone. */
export const exportChart = forSignedOn(({ fields }, context) => {
  const widget = context.widgets.get(fields.WIDGET_ID ?? '');
  if (!widget) return notFound();
  const title = titleOf(widget) ?? widget.id;
  const SUBJECT = context.texts[String(viewOf(widget)?.FLD_BUNDLE_KEY)]?.[title] ?? title;
  return json({ STATUS: 'SUCCESS', SUBJECT });
});
