import type { Listener } from '#core/events/observable';
import { stringToBoolean } from '#core/values/flags';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { preferences } from '#metadata/preferences/preferences';
import type { Item } from '../../toolkit/base/container';
import '../../toolkit/portal/portal';
import type { WidgetColumns } from './widgetColumns';

const evenShare = 0.5;

/** The share of a column is written as a percentage or as a fraction. */
function fractionOf(share?: number | string): number {
  const value = Number(share);
  if (!value) return evenShare;
  return value > 1 ? value / 100 : value;
}

const describeColumns = ({ totalColumns = 0, proportion = [] }: WidgetColumns): Item[] =>
  Array.from({ length: totalColumns }, (_, index) => ({
    itemId: `PORTAL_WRAPPER${index}`,
    cls: `vq-PORTAL_WRAPPER-${index}`,
    columnWidth: fractionOf(proportion[index]),
  }));

/**
 * Returns the header and the footer if they scroll with the widgets. Usually they stay in sight, outside the
 * container.
 */
function edgesThatScroll(): { header?: Item; footer?: Item } {
  const header = applicationLayout.getHeaderPosition();
  const footer = applicationLayout.getFooterPosition();
  const isBoth = (position: string) => position === 'relative' || position === 'absolute';
  if (!isBoth(header) || !isBoth(footer)) return {};
  return {
    header: header === 'relative' ? applicationLayout.getHeaderComponent() : undefined,
    footer: footer === 'relative' ? applicationLayout.getFooterComponent() : undefined,
  };
}

/** Returns the content of a container for widgets: their columns, and what scrolls with them. */
export function describeContent(
  container: WidgetColumns,
  listeners: Record<string, Listener>,
): Item[] {
  const { header, footer } = edgesThatScroll();
  const portal = {
    xtype: 'portal',
    cls: 'vq-widgetcontainer-portalWrapper',
    width: container.width,
    border: container.border,
    layout: stringToBoolean(preferences.getLayoutResize()) ? 'rcolumn' : 'column',
    items: describeColumns(container),
    listeners,
  };
  return [header, portal, footer].filter((item) => item !== undefined);
}
