/*
 * Hands a widget's help file to the shared help handler, and publishes this for callers by name.
 */
import { publish } from '#core/registries/publish';
import { preferences } from '#metadata/preferences/preferences';
import { helpHandler } from '#workspace/utilities/helpPages';

/** Opens the help page of a widget. */
export const widgetHelp = {
  // The preference is read at each call, so later changes count.
  execute: (fileName?: string) => helpHandler(fileName, preferences.getunderConstructionPage()),
};

publish('vq.app.helpHandler', widgetHelp);
