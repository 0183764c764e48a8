import { vq } from '#core/root';
import type { Container } from '../../toolkit/base/container';
import type { Portal } from '../../toolkit/portal/portal';
import type { PortalColumn } from '../../toolkit/portal/portalColumn';
import { barWidth } from '../../toolkit/portal/splitRules';
import type { Portlet } from '../frame/portlet';
import type { WidgetPanel } from '../widget';
import type { WidgetContainer } from '../widgetContainer';
import { setWidgetHeight } from './setWidgetHeight';

declare global {
  interface VqJsutil extends PortalSizing {}
}

type PortalSizing = typeof portalSizing;

/** Keeps its first height, since a form or an app that opens in a widget may change that for a while. */
interface SizedPanel extends WidgetPanel {
  initialHeight?: number;
}

interface SizedFrame extends Portlet {
  initialWidth?: number;
}

const portalOf = (panel: WidgetPanel) => panel.findOwner('portal') as Portal | undefined;

/** Returns the column that gives or takes the difference when a column gets another width. */
const neighbourOf = (column: number): number => (column === 0 ? 1 : 0);

function setWidth(column: PortalColumn | undefined, width: number): void {
  if (!column) return;
  column.resizeWidth = width;
  column.setWidth(width);
}

/** Gives a widget a new height, and adapts the container to it. */
export function giveHeight(panel: WidgetPanel, height: number): void {
  setWidgetHeight(panel, height);
  panel.doLayout();
  const container = portalOf(panel)?.owner as (Container & Partial<WidgetContainer>) | undefined;
  if (container?.resetHeight) container.resetHeight();
  else container?.doLayout();
}

function restoreHeight(panel: SizedPanel): void {
  const height = panel.getHeight();
  // A widget whose content is hidden for a moment may have no height.
  panel.initialHeight ||= height;
  const { initialHeight } = panel;
  const followsContent = panel.height === undefined;
  if (!followsContent && height !== initialHeight) giveHeight(panel, initialHeight);
}

function restoreWidth(panel: WidgetPanel): void {
  const frame = panel.findOwner('portlet') as SizedFrame | undefined;
  const column = portalOf(panel)?.items[portalSizing.getParentPortletIndex(panel)];
  if (!frame || !column) return;
  const width = column.getWidth();
  if (frame.initialWidth === undefined) {
    frame.initialWidth = width;
    column.resizeWidth = width;
  } else if (width !== frame.initialWidth) {
    portalSizing.adjustPortalColumnsWidth(panel, frame.initialWidth);
  }
}

/** Changes widths only where the user can resize the columns. In other layouts they keep their shares. */
const portalSizing = {
  /** Stores the size of a widget at the first call, and restores it at later ones. */
  doPortalSizing(panel: WidgetPanel): void {
    restoreHeight(panel);
    restoreWidth(panel);
  },

  /** Gives the column of a widget a new width. Its neighbour takes the rest. */
  adjustPortalColumnsWidth(panel: WidgetPanel, width: number): void {
    const portal = portalOf(panel);
    if (!portal) return;
    const column = portalSizing.getParentPortletIndex(panel);
    const others = portalSizing.getOtherColsWidth(portal, width, column);
    const bars = barWidth * (portal.items.length - 1);
    setWidth(portal.items[column], width);
    setWidth(portal.items[neighbourOf(column)], portal.getInnerWidth() - width - bars - others);
    portal.doLayout();
  },

  /** Returns the width of all columns but the widget's own and its neighbour. */
  getOtherColsWidth: (portal: Portal, _width: number, column: number): number =>
    portal.items
      .filter((_, position) => position !== column && position !== neighbourOf(column))
      .reduce((sum, other) => sum + other.getWidth(), 0),

  /** Returns the position of the column in which a widget stands. */
  getParentPortletIndex(panel: WidgetPanel): number {
    const columns = portalOf(panel)?.items ?? [];
    const position = columns.findLastIndex((column) => column.find('itemId', panel.itemId).length);
    return Math.max(position, 0);
  },

  adjustPortalWidth(
    portal: Portal,
    width: number,
    neighbourWidth: number,
    splitterWidth: number,
    _portalWidth: number,
    column: number,
    neighbour: number,
  ): void {
    if (!portal.items[column]) return;
    setWidth(portal.items[column], width);
    setWidth(portal.items[neighbour], neighbourWidth);
    portal.resizeWidth = width + neighbourWidth + splitterWidth;
    portal.doLayout();
  },
};

Object.assign(vq.jsutil, portalSizing);
