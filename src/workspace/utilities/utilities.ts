import { vq } from '#core/root';
import { applyIf } from '#core/values/copy';
import * as currencies from './currencies';
import * as dates from './dates';
import * as defaultApps from './defaultApps';
import * as helpPages from './helpPages';
import { loadContextApp } from './nextApp';
import * as screenSizes from './screenSizes';
import * as session from './session';
import * as texts from './texts';
import * as widgetHeights from './widgetHeights';

/**
 * The utilities that the screens of all bindings share. The desktop adds those for its own
 * components. If these have the same name, they replace the ones here.
 */
const utilities = {
  ...currencies,
  ...dates,
  ...defaultApps,
  ...helpPages,
  ...screenSizes,
  ...session,
  ...texts,
  ...widgetHeights,
  loadContextApp,
};

type ShellUtilities = typeof utilities;

declare global {
  interface VqJsutil extends ShellUtilities {}
}

applyIf(vq.jsutil, utilities);
