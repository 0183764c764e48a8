import { type ComponentClass, untypedRegistry } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';

interface Heads {
  header?: ComponentClass;
  footer?: ComponentClass;
}

/** The viewport of a binding finds both by the layout's name, scripts under the long name. */
export function registerHeads(
  framework: 'JQTBS' | 'EXT' | 'JQM',
  layout: string,
  heads: Heads,
  longName = `vq.applnlayout.${layout}`,
): void {
  for (const [part, Part] of Object.entries(heads)) {
    const criteria = { COMPONENT: `${layout}${part}`, APPLICATION_FW: framework };
    untypedRegistry.registerCmp(criteria, Part);
    publish(`${longName}.${part}`, Part);
  }
}
