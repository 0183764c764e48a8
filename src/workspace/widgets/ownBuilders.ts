import { vq } from '#core/root';
import { ns } from '#core/values/namespace';

type Builder = (config: object) => unknown;

declare global {
  interface VqRoot {
    view?: VqView;
  }
  interface VqView {
    /** Screens register the builders of their own widgets here, by widget id. */
    appRegisterMap?: Record<string, Builder | undefined>;
  }
}

// Screens add to this map and never replace it, so the widgets of other screens stay.
ns('vq.view.appRegisterMap');

/** Returns the builder that a screen has registered for the widget. Most widgets have none. */
export const ownBuilder = (widgetId: string): Builder | undefined =>
  vq.view?.appRegisterMap?.[widgetId];
