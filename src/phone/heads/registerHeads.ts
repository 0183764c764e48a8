/*
 * Registers a layout's header and footer classes with VLCR, naming each component by the layout
 * plus "header" or "footer", and publishes them under the long name. Either class may be left out;
 * its component is then not registered.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { EdgeConfig, Footer, Header } from '#workspace/contract/viewport';

interface Heads {
  header?: new (config: EdgeConfig) => Header;
  footer?: new (config: EdgeConfig) => Footer;
}

/** The viewport finds both by the layout's name, scripts under the long name. */
export function registerHeads(
  layout: string,
  heads: Heads,
  longName = `vq.applnlayout.${layout}`,
): void {
  const { header, footer } = heads;
  if (header) VLCR.registerCmp({ COMPONENT: `${layout}header`, APPLICATION_FW: 'JQTBS' }, header);
  if (footer) VLCR.registerCmp({ COMPONENT: `${layout}footer`, APPLICATION_FW: 'JQTBS' }, footer);
  for (const [part, Part] of Object.entries(heads)) publish(`${longName}.${part}`, Part);
}
