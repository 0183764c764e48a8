import '#modules/VQ_CORE';
import '#modules/VQ_CONTROLLERS';
import '#modules/VQ_METADATA_JS';
import '#modules/VQ_RESOURCE_BUNDLE_JS';
import '#modules/VQ_TEMPLATE';
import { useBuild } from '#core/startup/builtScripts';
import { container } from '#device/container/container';
import '#device/display/formatData';
import '#device/login/logout';
import '#device/login/shownAgain';
import { openHomePage } from '#device/startUp/homePage';
import type { Framework } from '#device/startUp/homePages';
import '#kit/styles/loadBar';
import './startBar.css';

/**
 * Every home page starts in this way, with the binding whose view base it has loaded, the names of its modules and the
 * address of its script.
 */
export function startHomePage(framework: Framework, modules?: string, script?: string): void {
  useBuild(modules, script);
  // Without the script that plays the phone in a browser, nothing works.
  if (!container) return;
  // The page shows this notice if its scripts do not come. From here on they tell of failures themselves.
  document.querySelector('#START_FAILURE')?.remove();
  // The event "load" would also wait for the pictures on the page, which may never come.
  addEventListener('DOMContentLoaded', () => openHomePage(framework));
}
