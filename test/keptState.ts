import { vi } from 'vitest';
import { CommManager } from '#core/bus/commManager';
import { untypedRegistry } from '#core/registries/componentRegistry';
import { VFVR } from '#core/registries/validationTypes';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { container } from '#device/container/container';
import { location } from '#device/facades/location/location';
import { appContainers } from '#metadata/holders/appContainers';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { currencies } from '#metadata/holders/currencies';
import { moduleList } from '#metadata/holders/moduleList';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { running } from '#metadata/holders/workspaces/running';
import { getWorkspaces } from '#metadata/holders/workspaces/workspaceList';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import '#workspace/templates/templateManager';
import { widgetMemory } from '#workspace/widgets/widgetLoader';

// Each function stores a part of the page's state, and returns a function that restores it.

type Restore = () => void;

/** Stores the results of a holder's getters. Each has a setter with the same name. */
function keepHolder(holder: object): Restore {
  const operations = holder as Record<string, (value?: unknown) => unknown>;
  const kept = Object.keys(holder)
    .filter((name) => !name.startsWith('set'))
    .map((name) => [name.replace(/^(get|is)/, 'set'), operations[name]?.()] as const);
  return () => {
    for (const [setter, value] of kept) operations[setter]?.(value);
  };
}

/** Clears the application layout, which is otherwise kept until the next start of the app. */
function forgetLayout(): void {
  const { createInstance } = untypedRegistry;
  untypedRegistry.createInstance = () => null;
  applicationLayout.initializeApplicationLayoutMetadata();
  untypedRegistry.createInstance = createInstance;
}

/** Keeps the preferences, the currencies, the list of workspaces and the current one. */
export function keepSettings(): Restore {
  const [ofUser, ofSystem] = [preferences.getSettings(), systemPreferences.getSettings()];
  const workspaces = [...getWorkspaces()];
  const holders = [running, currencies].map(keepHolder);
  return () => {
    preferences.setSettings(ofUser);
    systemPreferences.setSettings(ofSystem);
    preferences.setNotesDtl(null);
    preferences.setLastUpdateNotesDtlTime('');
    getWorkspaces().splice(0, Number.POSITIVE_INFINITY, ...workspaces);
    workspaceMetadata.getCatalogCache().length = 0;
    appContainers.setAppContainerMetadta(null);
    forgetLayout();
    for (const restore of holders) restore();
    downloadProvider.reInitConstantobj();
    vq.templateManager.reInitIsJsFile();
  };
}

/** Keeps what the phone offers, and resets its position. */
export function keepPhone(): Restore {
  const kept = Object.getOwnPropertyDescriptors(container);
  return () => {
    for (const name of Object.keys(container)) Reflect.deleteProperty(container, name);
    Object.defineProperties(container, kept);
    location.locationChanged('', '');
  };
}

/** Clears the modules and widgets, which a server describes only once for the life of a page. */
export function forgetMetadata(): void {
  moduleList.setJsFilesLoaderMetadata({});
  for (const memory of Object.values(widgetMemory)) memory.clear();
}

/** Notes for each call of the operation how to undo it. The returned function does so, from the last call to the first. */
function undoCalls<Name extends string, Args extends unknown[]>(
  holder: Record<Name, (...args: Args) => void>,
  name: Name,
  undoing: (...args: Args) => Restore,
): Restore {
  const operation = holder[name];
  const undo: Restore[] = [];
  holder[name] = (...args) => {
    undo.unshift(undoing(...args));
    operation(...args);
  };
  return () => {
    holder[name] = operation;
    for (const one of undo) one();
  };
}

/** Removes all added texts again, since only the server or a test adds any. */
export function keepTexts(): Restore {
  const emptying = (name: string) => () => VRB.addBundle(name, {});
  const kept = [undoCalls(VRB, 'addBundle', emptying), undoCalls(VRB, 'appendBundle', emptying)];
  return () => {
    for (const restore of kept) restore();
  };
}

/** Restores the validation types that a test has replaced. Each holds the message of the time of its registration. */
export function keepTypes(): Restore {
  const registry: Pick<typeof VFVR, 'addToRegistry'> = VFVR;
  return undoCalls(registry, 'addToRegistry', (name) => {
    const earlier = VFVR.getVtype(name);
    return () => {
      if (earlier) VFVR.addToRegistry(name, earlier.mask, earlier.text, earlier.globalRe);
    };
  });
}

/**
 * Restores the classes that a test has replaced. New classes may belong to a module that has loaded late, so they
 * stay.
 */
export const keepClasses = (): Restore =>
  undoCalls(untypedRegistry, 'registerCmp', (criteria) => {
    const earlier = untypedRegistry.findCmp(criteria);
    const options = untypedRegistry.getInitOptions(criteria);
    return () => {
      if (earlier) untypedRegistry.registerCmp(criteria, earlier, options);
    };
  });

/** Removes the handlers that a test has registered. They would run for widgets with the same id in later files. */
export const keepHandlers = (): Restore =>
  undoCalls(VWEH, 'registerHandler', (widgetId, event) => {
    const earlier = VWEH.getHandler(widgetId, event);
    return () => VWEH.registerHandler(widgetId, event, earlier);
  });

/**
 * Removes the listeners that a test has added for changes of the address. One such as a whole page would open its
 * screens in later tests, too.
 */
export const keepSubscribers = (): Restore =>
  undoCalls(
    CommManager,
    'registerHandler',
    (event, namespace, scope) => () => CommManager.removeHandler(event, namespace, scope),
  );

const isGroup = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

/** Skips the global members that the test runner has added. */
const isOurs = (name: string) => !name.startsWith('__');

const membersOf = (holder: object): [string, unknown][] =>
  Object.entries(Object.getOwnPropertyDescriptors(holder))
    .filter(([name, { writable }]) => writable && isOurs(name))
    .map(([name, { value }]) => [name, value]);

/** Tests add flags and mocks. Any other new member may belong to a module that has loaded late. */
const isOfTest = (value: unknown) => typeof value === 'boolean' || vi.isMockFunction(value);

/** Keeps the global members, and those of the root object and of its groups, some of which tests replace. */
export function keepMembers(): Restore {
  const kept = new Map<object, [string, unknown][]>([[globalThis, membersOf(globalThis)]]);
  const keepGroup = (group: object) => {
    const members = membersOf(group);
    kept.set(group, members);
    for (const [, value] of members) if (isGroup(value) && !kept.has(value)) keepGroup(value);
  };
  keepGroup(vq);
  return () => {
    for (const [holder, members] of kept) {
      const names = new Set(members.map(([name]) => name));
      for (const [name, value] of membersOf(holder)) {
        if (!names.has(name) && isOfTest(value)) Reflect.deleteProperty(holder, name);
      }
      for (const [name, value] of members) {
        if (Reflect.get(holder, name) !== value) Reflect.set(holder, name, value);
      }
    }
  };
}
