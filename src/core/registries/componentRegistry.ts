import { LOGGER } from '../log/logger';
import { vq } from '../root';
import type { ClassFor, ConfigFor, InstanceFor, KnownCriteria } from './componentMap';
import { type Criteria, criteriaText } from './criteriaText';
import { type AdviceTable, pointcut } from './pointcut';

// Server scripts register classes of any shape.
// biome-ignore lint/suspicious/noExplicitAny: see above
export type ComponentClass = new (...given: any[]) => any;

/**
 * Our own code calls the registry with the types of the component map. Server scripts may use any
 * criteria.
 */
export interface ComponentRegistry {
  registerCmp<const Given extends KnownCriteria>(
    criteria: Given,
    component: NoInfer<ClassFor<Given>>,
    options?: unknown,
  ): void;
  registerPlugin(criteria: KnownCriteria, plugin: AdviceTable): void;
  /** Logs an error when no class is registered. */
  getCmp<const Given extends KnownCriteria>(criteria: Given): ClassFor<Given> | undefined;
  /** Finds a class that may be missing. It logs nothing then. */
  findCmp<const Given extends KnownCriteria>(criteria: Given): ClassFor<Given> | undefined;
  getInitOptions(criteria: KnownCriteria): unknown;
  createInstance<const Given extends KnownCriteria, Config extends ConfigFor<Given>>(
    criteria: Given,
    config: Config,
  ): InstanceFor<Given, Config> | null;
}

declare global {
  interface VqLib {
    ComponentRegistry: ComponentRegistry;
  }
  var VLCR: ComponentRegistry;
}

const classes: Record<string, ComponentClass> = Object.create(null);
const initOptions: Record<string, unknown> = Object.create(null);
const waitingPlugins: Record<string, AdviceTable[]> = Object.create(null);

/** The preferences write the name of the binding in lower case, but the bindings use upper case. */
function keyOf(criteria: Criteria): string {
  if (!('APPLICATION_FW' in criteria)) return criteriaText(criteria);
  const binding = String(criteria.APPLICATION_FW).toUpperCase();
  return criteriaText({ ...criteria, APPLICATION_FW: binding });
}

/**
 * Finds the class of the loaded binding for the given criteria. Server scripts use this without the
 * types of the map.
 */
export const untypedRegistry = {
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
    const component = untypedRegistry.findCmp(criteria);
    if (!component) {
      LOGGER.error(
        'No varnel component is registered with the following config options:',
        criteria,
      );
    }
    return component;
  },

  getInitOptions: (criteria: Criteria): unknown => initOptions[keyOf(criteria)],

  createInstance(criteria: Criteria, given?: unknown): object | null {
    const Component = untypedRegistry.getCmp(criteria);
    if (Component)
      return Reflect.construct(Component, [given, untypedRegistry.getInitOptions(criteria)]);
    LOGGER.warn('Component creation config has not been registered yet with VLCR.', criteria);
    return null;
  },
};

export const VLCR = untypedRegistry as ComponentRegistry;

vq.lib.ComponentRegistry = VLCR;
globalThis.VLCR = VLCR;
