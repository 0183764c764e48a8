import { LOGGER } from '../log/logger';
import { vq } from '../root';
import { type Criteria, criteriaText } from './criteriaText';
import { type AdviceTable, pointcut } from './pointcut';

// Who registers a class and who builds it agree on its arguments through the criteria.
// biome-ignore lint/suspicious/noExplicitAny: see above
export type ComponentClass<T extends object = any> = new (...given: any[]) => T;

declare global {
  interface VqLib {
    ComponentRegistry: typeof componentRegistry;
  }
  var VLCR: typeof componentRegistry;
}

const classes: Record<string, ComponentClass> = Object.create(null);
const initOptions: Record<string, unknown> = Object.create(null);
const waitingPlugins: Record<string, AdviceTable[]> = Object.create(null);

/** The preferences write the name of the binding in small letters, the bindings in capitals. */
function keyOf(criteria: Criteria): string {
  if (!('APPLICATION_FW' in criteria)) return criteriaText(criteria);
  const binding = String(criteria.APPLICATION_FW).toUpperCase();
  return criteriaText({ ...criteria, APPLICATION_FW: binding });
}

/** Which class of the loaded binding answers a need that is told by criteria. */
const componentRegistry = {
  registerCmp(criteria: Criteria, component: ComponentClass, options?: unknown): void {
    const key = keyOf(criteria);
    classes[key] = component;
    initOptions[key] = options;
  },

  registerPlugin(criteria: Criteria, plugin: AdviceTable): void {
    const key = keyOf(criteria);
    waitingPlugins[key] ??= [];
    waitingPlugins[key].push(plugin);
  },

  /** The quiet lookup, for classes that may be missing. */
  findCmp(criteria: Criteria): ComponentClass | undefined {
    const key = keyOf(criteria);
    const component = classes[key];
    const plugins = waitingPlugins[key];
    while (component && plugins?.[0]) {
      pointcut(component, plugins[0]);
      plugins.shift();
    }
    return component;
  },

  getCmp(criteria: Criteria): ComponentClass | undefined {
    const component = componentRegistry.findCmp(criteria);
    if (!component) {
      LOGGER.error(
        'No varnel component is registered with the following config options:',
        criteria,
      );
    }
    return component;
  },

  getInitOptions: (criteria: Criteria): unknown => initOptions[keyOf(criteria)],

  // biome-ignore lint/suspicious/noExplicitAny: the criteria tell the class, as above
  createInstance(criteria: Criteria, given?: unknown): any {
    const Component = componentRegistry.getCmp(criteria);
    if (Component) return new Component(given, componentRegistry.getInitOptions(criteria));
    LOGGER.warn('Component creation config has not been registered yet with VLCR.', criteria);
    return null;
  },
};

export { componentRegistry as VLCR };

vq.lib.ComponentRegistry = componentRegistry;
globalThis.VLCR = componentRegistry;
