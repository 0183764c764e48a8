import { publish } from '#core/registries/publish';
import type { Component } from '../../toolkit/base/component';
import type { Container } from '../../toolkit/base/container';
import type { WidgetContainer } from '../../widgets/widgetContainer';
import { AppIcon } from './appIcon';
import { appsOf, isFavourite } from './containerRecord';

interface EvaluatorSettings {
  VIEW_TYPE?: string;
  WIDGET_ID: string;
  VIEW_ID?: string;
}

/** The containers whose default app has been opened. A layout gets a new container each time it opens. */
const served = new WeakSet<Component>();

/** Opens the default app of a widget together with its layout. */
export class AppEvaluator {
  constructor(private readonly settings: EvaluatorSettings) {}

  getDefaultApp(): string | undefined {
    return appsOf(this.settings.WIDGET_ID).find(
      (app) => !isFavourite(app) && app.RENDERER_TYPE === 'INLINE',
    )?.APP_ID;
  }

  /** Opens an app whose icon is in the container. Returns true when it has opened it. */
  doSelect(container?: Container, appId = this.getDefaultApp()): boolean {
    const layout = container?.findOwner((owner) => 'lytContainer' in owner) as
      | WidgetContainer
      | undefined;
    const isMeant = (one: Component) => one instanceof AppIcon && one.itemId === String(appId);
    const icon = container?.findBy(isMeant)[0] as AppIcon | undefined;
    if (!layout || !icon || served.has(layout)) return false;
    if (layout.defaultWidget !== this.settings.WIDGET_ID) return false;
    served.add(layout);
    icon.open();
    return true;
  }
}

publish('varnel.core.appEvaluator', AppEvaluator);
