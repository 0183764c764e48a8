import { type ComponentClass, untypedRegistry } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';

interface Heads {
  header?: ComponentClass;
  footer?: ComponentClass;
}

/** The viewport finds both by the layout's name, scripts under the long name. */
export function registerHeads(layout: string, heads: Heads): void {
  for (const [part, Part] of Object.entries(heads)) {
    untypedRegistry.registerCmp({ COMPONENT: `${layout}${part}`, APPLICATION_FW: 'EXT' }, Part);
    publish(`vq.applnlayout.${layout}.${part}`, Part);
  }
}
