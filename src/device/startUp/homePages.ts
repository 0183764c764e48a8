import { page } from '#core/server/page';
import { metadataLayer } from './metadataLayer';

interface HomePage {
  file: string;
  /** Whether it shows the workspaces for phones or those for desktops. */
  device: 'M' | 'D';
}

/** Each binding has its own home page. The preferences name the binding. */
const homePages = {
  jqtbs: { file: 'VQHome.html', device: 'M' },
  ext: { file: 'VQ_Home.jsp', device: 'D' },
  jqm: { file: 'VQTouch.html', device: 'M' },
  jqui: { file: 'VQWeb.html', device: 'D' },
} as const satisfies Record<string, HomePage>;

export type Framework = keyof typeof homePages;

const hasPage = (framework: string): framework is Framework => Object.hasOwn(homePages, framework);

let carried: Framework = 'jqtbs';

/** Stores which binding this page has loaded. */
export function carryFramework(framework: Framework): void {
  carried = framework;
}

export const ownHomePage = (): HomePage => homePages[carried];

/**
 * The preferences are not known at sign-on, so the home page of another binding than the user's may
 * have opened. If so, this opens the right one with the same address in the app, and returns true.
 */
export function leaveForPreferredPage(): boolean {
  const preferred = metadataLayer.systemPreferences.getFramework()?.toLowerCase() ?? '';
  if (preferred === carried || !hasPage(preferred)) return false;
  page.replace(homePages[preferred].file + location.search + location.hash);
  return true;
}
