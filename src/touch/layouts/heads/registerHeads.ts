import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { EdgeConfig, Footer, Header } from '#workspace/contract/viewport';

interface Heads {
  header?: new (config: EdgeConfig) => Header;
  footer?: new (config: EdgeConfig) => Footer;
}

const APPLICATION_FW = 'JQM';

/** The viewport finds both by the word with which their names begin, scripts under the long name. */
export function registerHeads(
  word: string,
  heads: Heads,
  longName = `vq.applnlayout.${word}`,
): void {
  const { header, footer } = heads;
  if (header) VLCR.registerCmp({ COMPONENT: `${word}header`, APPLICATION_FW }, header);
  if (footer) VLCR.registerCmp({ COMPONENT: `${word}footer`, APPLICATION_FW }, footer);
  for (const [part, Part] of Object.entries(heads)) publish(`${longName}.${part}`, Part);
}
