import { vq } from '#core/root';
import { ns } from '#core/values/namespace';

type Builder = (config: object) => unknown;

declare global {
  interface VqRoot {
    view?: VqView;
  }
  interface VqView {
    /** Screens put the builders of their own widgets here, by widget id. */
    appRegisterMap?: Record<string, Builder | undefined>;
  }
}

// A screen only adds to the map, so that it keeps the widgets of others.
ns('vq.view.appRegisterMap');

/** Returns what a screen has registered for the widget. Most widgets have nothing. */
export const ownBuilder = (widgetId: string): Builder | undefined =>
  vq.view?.appRegisterMap?.[widgetId];
