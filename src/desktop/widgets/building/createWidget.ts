import { LOGGER } from '#core/log/logger';
import { ownBuilder } from '#workspace/widgets/ownBuilders';
import { create } from '../../toolkit/base/component';
import type { Item } from '../../toolkit/base/container';
import type { MultiViewHeader, ViewSlot } from '../header/headerTypes';
import type { Widget, WidgetPanel, WidgetSettings } from '../widget';
import { widgetFactory } from './widgetFactory';

/** A widget whose panel may only exist as settings, as business code may give it. */
type GivenWidget = Omit<Widget, 'mv'> & { mv: Item };

/** Calls the builder that a screen has registered for the widget. Most widgets have none. */
export function createOwnWidget(widgetId: string, settings?: object): Widget | undefined {
  const widget = ownBuilder(widgetId)?.(settings as object) as GivenWidget | undefined;
  if (!widget) return undefined;
  const panel = create(widget.mv, 'panel') as WidgetPanel;
  panel.itemId ??= widgetId;
  panel.on('afterrender', () => widgetFactory.setLoadedWidget(widgetId));
  return Object.assign(widget, { mv: panel });
}

/** Some widgets have a method of their own for a new height. */
export function fixHeight(widget: Widget, height?: number): void {
  if (!height) return;
  if (widget.setParentHeight) widget.setParentHeight(height);
  else widget.mv.setHeight(height);
}

/** Builds a widget. Without a builder of business code, the desktop's own classes make it. */
export function createWidget(settings: WidgetSettings): Widget {
  const { WIDGET_ID, height } = settings;
  const widget = createOwnWidget(WIDGET_ID, settings) ?? widgetFactory.getWidget(settings);
  fixHeight(widget, height);
  return widget;
}

/** Names the view, and stops the user from dragging it out of the widget or form around it. */
export function nameView(header: MultiViewHeader): void {
  const view = header.getSelectedPanel() ?? (header.items[0] as ViewSlot | undefined);
  if (!view) return;
  Object.assign(view, { draggable: false });
  view.setTitle(header.getSystemViewTitle());
}

/** Adds the header, which holds the views, to a single widget. */
export function showHeader({ mv }: Widget): void {
  if (!mv.mvh) return;
  mv.add(mv.mvh);
  mv.doLayout();
}

/** Runs a function that builds a widget. After an error only this widget is missing from the screen. */
export function buildSafely(widgetId: string, build: () => Widget | null): Widget | null {
  try {
    return build();
  } catch (error) {
    LOGGER.error(`The widget ${widgetId} cannot be built.`, error);
    return null;
  }
}
