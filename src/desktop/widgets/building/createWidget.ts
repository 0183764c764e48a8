import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { create } from '../../toolkit/base/component';
import type { Item } from '../../toolkit/base/container';
import type { Widget, WidgetPanel, WidgetSettings } from '../widget';
import { widgetFactory } from './widgetFactory';

/** Screens may give the settings of a panel in place of a ready one. */
type GivenWidget = Omit<Widget, 'mv'> & { mv: Item };

function createOwn(settings: WidgetSettings): Widget | undefined {
  const { WIDGET_ID } = settings;
  const widget = vq.view?.appRegisterMap?.[WIDGET_ID]?.(settings) as GivenWidget | undefined;
  if (!widget) return undefined;
  const panel = create(widget.mv, 'panel') as WidgetPanel;
  panel.itemId ??= WIDGET_ID;
  panel.on('afterrender', () => widgetFactory.setLoadedWidget(WIDGET_ID));
  return Object.assign(widget, { mv: panel });
}

/** Asks the builder that a screen has registered for the widget. Without one the desktop makes the widget. */
export function createWidget(settings: WidgetSettings): Widget {
  const widget = createOwn(settings) ?? widgetFactory.getWidget(settings);
  const { height } = settings;
  if (height) {
    if (widget.setParentHeight) widget.setParentHeight(height);
    else widget.mv.setHeight(height);
  }
  return widget;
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
