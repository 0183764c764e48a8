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
 * The screens of every binding share these utilities. The desktop adds those for its own
 * components, which take the place of these where they have the same name.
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
