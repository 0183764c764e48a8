import { VLCR } from '#core/registries/componentRegistry';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import type { Footer, Header } from '#workspace/contract/viewport';

// If a name has no class, the registry logs that, and the app continues without the header or
// footer.

/** Draws the header that the application layout names. */
export function drawHeader(framework: string): Header | null | undefined {
  const COMPONENT = applicationLayout.getHeaderComponentName();
  if (!COMPONENT) return undefined;
  const header = VLCR.createInstance(
    { COMPONENT, APPLICATION_FW: framework },
    { parentElem: '#HEADER_DIV', config: applicationLayout },
  );
  header?.getHeaderDOM();
  return header;
}

/** Draws the footer that the application layout names. */
export function drawFooter(framework: string): Footer | null | undefined {
  const COMPONENT = applicationLayout.getFooterComponentName();
  if (!COMPONENT) return undefined;
  const footer = VLCR.createInstance(
    { COMPONENT, APPLICATION_FW: framework },
    { parentElem: '#FOOTER_DIV', config: applicationLayout },
  );
  footer?.getFooterDOM();
  return footer;
}
