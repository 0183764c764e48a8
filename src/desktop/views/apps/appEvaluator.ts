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

/** A layout has a new container at each opening. These have had their default app. */
const served = new WeakSet<Component>();

/** Opens the default app of a widget together with its layout. */
export class AppEvaluator {
  constructor(private readonly settings: EvaluatorSettings) {}

  getDefaultApp(): string | undefined {
    return appsOf(this.settings.WIDGET_ID).find(
      (app) => !isFavourite(app) && app.RENDERER_TYPE === 'INLINE',
    )?.APP_ID;
  }

  /** Looks for the app in a view or in a part of it. Returns true when it has opened the app. */
  doSelect(place?: Container, appId = this.getDefaultApp()): boolean {
    const layout = place?.findOwner((owner) => 'lytContainer' in owner) as
      | WidgetContainer
      | undefined;
    const isMeant = (one: Component) => one instanceof AppIcon && one.itemId === String(appId);
    const icon = place?.findBy(isMeant)[0] as AppIcon | undefined;
    if (!layout || !icon || served.has(layout)) return false;
    if (layout.defaultWidget !== this.settings.WIDGET_ID) return false;
    served.add(layout);
    icon.open();
    return true;
  }
}

publish('varnel.core.appEvaluator', AppEvaluator);
