import { type ComponentClass, VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';

interface Heads {
  header?: ComponentClass;
  footer?: ComponentClass;
}

/** The viewport finds both by the layout's name, scripts under the long name. */
export function registerHeads(
  layout: string,
  heads: Heads,
  longName = `vq.applnlayout.${layout}`,
): void {
  for (const [part, Part] of Object.entries(heads)) {
    VLCR.registerCmp({ COMPONENT: `${layout}${part}`, APPLICATION_FW: 'JQTBS' }, Part);
    publish(`${longName}.${part}`, Part);
  }
}
