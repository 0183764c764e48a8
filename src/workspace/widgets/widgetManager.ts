import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { isEmpty, isFunction, isObject } from '#core/values/kinds';

type Operation = (...given: unknown[]) => unknown;

/** The wrapper of each binding has its own operations on its widget. */
export type WidgetWrapper = object;

export interface StoreChange {
  /** "ADD", "UPDATE", "MERGE", "DELETE" or "REPLACE". */
  operation?: string;
  OPERATION?: string;
  /** Its "success" and "failure" may be in upper or lower case. */
  callbackObject?: Record<string, unknown>;
}

interface WidgetOperations {
  /** Reloads the widget's data. */
  refresh(): unknown;
  /** Shows the widget, or one part of it. */
  show(part?: string, value?: unknown): unknown;
  hide(part?: string, value?: unknown): unknown;
  setTitle(title: unknown): unknown;
  getSelectedRows(): unknown;
  applyFilter(filters: object[]): unknown;
  getChildWidgetIds(): unknown;
  updateStoreData(records: object[], options?: StoreChange): unknown;
}

/** Application code controls a widget with this manager, which may outlive the widget. */
export interface WidgetManager extends WidgetOperations {
  widgetId: string;
  /** Callers read the wrapper's own members here, such as `widgetDOM`. */
  widgetObject: Record<string, unknown>;
  /** Without a wrapper, no operation has an effect. */
  initialized: boolean;
  errorMessage: string;
  /** All other operations of the binding's wrapper. */
  [operation: string]: unknown;
}

const commonOperations: (keyof WidgetOperations)[] = [
  'refresh',
  'show',
  'hide',
  'setTitle',
  'getSelectedRows',
  'applyFilter',
  'getChildWidgetIds',
  'updateStoreData',
];

/** Includes the operations of the wrapper's classes, which loops over its members do not find. */
function operationsOf(wrapper: WidgetWrapper): Set<string> {
  const names = new Set<string>(commonOperations);
  let level: object | null = wrapper;
  while (level && level !== Object.prototype) {
    for (const [name, { value }] of Object.entries(Object.getOwnPropertyDescriptors(level))) {
      if (isFunction(value) && name !== 'constructor') names.add(name);
    }
    level = Object.getPrototypeOf(level);
  }
  return names;
}

function withUpperCaseNames(options?: StoreChange): void {
  const callbacks = options?.callbackObject;
  if (!options || isEmpty(callbacks) || !isObject(callbacks)) return;
  options.callbackObject = Object.fromEntries(
    Object.entries(callbacks).map(([name, callback]) => [name.toUpperCase(), callback]),
  );
}

/**
 * Each operation calls the wrapper that `findWrapper` returns at that moment. It does nothing if
 * the widget no longer exists. What a script gives by mistake is only logged, so the rest of the
 * script still runs.
 */
export function createWidgetManager(
  widgetId: string,
  widgetObject: WidgetWrapper,
  findWrapper: () => WidgetWrapper | undefined,
): WidgetManager {
  const initialized = !isEmpty(widgetObject);
  if (!initialized) LOGGER.warn(`API Not Available For: "${widgetId}"`);

  const forward =
    (name: string): Operation =>
    (...given) => {
      const wrapper = initialized ? findWrapper() : undefined;
      const operation = wrapper && Reflect.get(wrapper, name);
      if (!isFunction(operation)) return undefined;
      return runSafely(() => (operation as Operation).apply(wrapper, given));
    };
  const operations = Object.fromEntries(
    [...operationsOf(widgetObject)].map((name) => [name, forward(name)]),
  ) as Record<keyof WidgetOperations, Operation>;

  return {
    ...operations,
    updateStoreData(records, options) {
      withUpperCaseNames(options);
      return operations.updateStoreData(records, options);
    },
    widgetId,
    widgetObject: widgetObject as WidgetManager['widgetObject'],
    initialized,
    errorMessage: initialized ? '' : 'Widget ID not present in the registry',
  };
}
