import { page } from '#core/server/page';
import { metadataLayer } from './metadataLayer';

interface HomePage {
  file: string;
  /** Its workspaces are those for a phone, or those for a desk. */
  device: 'M' | 'D';
}

/** Each binding has a home page of its own. The preferences give the binding's name. */
const homePages = {
  jqtbs: { file: 'VQHome.html', device: 'M' },
  ext: { file: 'VQ_Home.jsp', device: 'D' },
  jqm: { file: 'VQTouch.html', device: 'M' },
  jqui: { file: 'VQWeb.html', device: 'D' },
} as const satisfies Record<string, HomePage>;

export type Framework = keyof typeof homePages;

const hasPage = (framework: string): framework is Framework => Object.hasOwn(homePages, framework);

let carried: Framework = 'jqtbs';

/** Says which binding this page has loaded. */
export function carryFramework(framework: Framework): void {
  carried = framework;
}

export const ownHomePage = (): HomePage => homePages[carried];

/**
 * Sign-on knows no preferences, so it may have opened the home page of another binding than the user's. That
 * one then takes this one's place, with the same address behind it. Returns whether it does.
 */
export function leaveForPreferredPage(): boolean {
  const preferred = metadataLayer.systemPreferences.getFramework()?.toLowerCase() ?? '';
  if (preferred === carried || !hasPage(preferred)) return false;
  page.replace(homePages[preferred].file + location.search + location.hash);
  return true;
}
