import { viewOf, type Widget } from '../../builders/widgets';
import type { Route } from '../../core/feature';
import type { User } from '../../core/sessions/user';
import { htmlType } from '../../core/transport/answer';
import { bidLists, stockLists } from './widgets';

/** The desktop loads templates as files, and draws each one once for every record. */
const templates = new Map([
  ['TEMPLATE_EXAMPLE_APP', '<p><strong>{buyer}</strong><br>{goods}<br>{total}</p>'],
  ...[...bidLists, ...stockLists].map(({ id }) => [id, '<p>{goods}</p>'] as const),
]);

/** Returns the path of the file that a view names. Each binding has a folder of its own. */
const fileOf = (widgetId: string, framework: string) => `templates/${framework}/${widgetId}.html`;

export const templateRoutes: Record<string, Route> = Object.fromEntries(
  [...templates].map(([id, body]) => [`/${fileOf(id, 'ext')}`, () => ({ type: htmlType, body })]),
);

/** On a phone, the templates of these widgets are in their metadata. */
export function withFileAtDesk(widget: Widget, { binding }: User): Widget {
  if (!templates.has(widget.id)) return widget;
  // Although the widget differs between bindings, it needn't be in each sync.
  const synced: Widget = { ...widget, sync: 'first' };
  const { metadata } = widget;
  if (binding !== 'desktop' || !metadata || !('VIEW_MD' in metadata)) return synced;
  const VIEW_MD = { ...viewOf(widget), TEMPLATE_CONFIG: fileOf(widget.id, '{FRAMEWORK}') };
  return { ...synced, metadata: { ...metadata, VIEW_MD } };
}
