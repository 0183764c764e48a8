import { LOGGER } from '#core/log/logger';
import { ownBuilder } from '#workspace/widgets/ownBuilders';
import { create } from '../../toolkit/base/component';
import type { Item } from '../../toolkit/base/container';
import type { MultiViewHeader, ViewPlace } from '../header/headerTypes';
import type { Widget, WidgetPanel, WidgetSettings } from '../widget';
import { widgetFactory } from './widgetFactory';

/** Screens may give the settings of a panel in place of a ready one. */
type GivenWidget = Omit<Widget, 'mv'> & { mv: Item };

/** Asks the builder that a screen has registered for the widget. Most widgets have none. */
export function createOwnWidget(widgetId: string, settings?: object): Widget | undefined {
  const widget = ownBuilder(widgetId)?.(settings as object) as GivenWidget | undefined;
  if (!widget) return undefined;
  const panel = create(widget.mv, 'panel') as WidgetPanel;
  panel.itemId ??= widgetId;
  panel.on('afterrender', () => widgetFactory.setLoadedWidget(widgetId));
  return Object.assign(widget, { mv: panel });
}

/** A widget may have a way of its own to take a height. */
export function fixHeight(widget: Widget, height?: number): void {
  if (!height) return;
  if (widget.setParentHeight) widget.setParentHeight(height);
  else widget.mv.setHeight(height);
}

/** What no screen builds, the desktop makes. */
export function createWidget(settings: WidgetSettings): Widget {
  const { WIDGET_ID, height } = settings;
  const widget = createOwnWidget(WIDGET_ID, settings) ?? widgetFactory.getWidget(settings);
  fixHeight(widget, height);
  return widget;
}

/** A widget inside another one, or in a form, can't be dragged out of that. */
export function nameView(header: MultiViewHeader): void {
  const view = header.getSelectedPanel() ?? (header.items[0] as ViewPlace | undefined);
  if (!view) return;
  Object.assign(view, { draggable: false });
  view.setTitle(header.getSystemViewTitle());
}

/** The header of a single widget holds its views. */
export function showHeader({ mv }: Widget): void {
  if (!mv.mvh) return;
  mv.add(mv.mvh);
  mv.doLayout();
}

/** A widget that can't be built is missing from the screen, and all around it works. */
export function guardBuilding(widgetId: string, build: () => Widget | null): Widget | null {
  try {
    return build();
  } catch (error) {
    LOGGER.error(`The widget ${widgetId} cannot be built.`, error);
    return null;
  }
}
