import { vi } from 'vitest';
import { CommManager } from '#core/bus/commManager';
import { untypedRegistry } from '#core/registries/componentRegistry';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { container } from '#device/container/container';
import { location } from '#device/facades/location/location';
import { currencies } from '#metadata/holders/currencies';
import { moduleList } from '#metadata/holders/moduleList';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { running } from '#metadata/holders/workspaces/running';
import { getWorkspaces } from '#metadata/holders/workspaces/workspaceList';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import '#workspace/templates/templateManager';
import { widgetMemory } from '#workspace/widgets/widgetLoader';

// Each function notes a part of the page's state, and returns another that brings it back.

type Restore = () => void;

/** Notes what the getters of a holder return. Each has a setter of the same name. */
function keepHolder(holder: object): Restore {
  const operations = holder as Record<string, (value?: unknown) => unknown>;
  const kept = Object.keys(holder)
    .filter((name) => !name.startsWith('set'))
    .map((name) => [name.replace(/^(get|is)/, 'set'), operations[name]?.()] as const);
  return () => {
    for (const [setter, value] of kept) operations[setter]?.(value);
  };
}

/** Keeps the preferences, the currencies, and which workspaces there are and which is on show. */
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
    for (const restore of holders) restore();
    downloadProvider.reInitConstantobj();
    vq.templateManager.reInitIsJsFile();
  };
}

/** Keeps what the phone offers, and forgets where it was. */
export function keepPhone(): Restore {
  const kept = Object.getOwnPropertyDescriptors(container);
  return () => {
    for (const name of Object.keys(container)) Reflect.deleteProperty(container, name);
    Object.defineProperties(container, kept);
    location.locationChanged('', '');
  };
}

/** A server describes its modules and widgets once for the life of a page. */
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

/** Texts come from the server or a test alone, so all that are added go again. */
export function keepTexts(): Restore {
  const emptying = (name: string) => () => VRB.addBundle(name, {});
  const kept = [undoCalls(VRB, 'addBundle', emptying), undoCalls(VRB, 'appendBundle', emptying)];
  return () => {
    for (const restore of kept) restore();
  };
}

/** A class that a test puts in place of another gives way to it again. New ones may be of a module that loads late. */
export const keepClasses = (): Restore =>
  undoCalls(untypedRegistry, 'registerCmp', (criteria) => {
    const earlier = untypedRegistry.findCmp(criteria);
    const options = untypedRegistry.getInitOptions(criteria);
    return () => {
      if (earlier) untypedRegistry.registerCmp(criteria, earlier, options);
    };
  });

/** A handler that a test registers for a widget would answer for those of the same id in later files. */
export const keepHandlers = (): Restore =>
  undoCalls(VWEH, 'registerHandler', (widgetId, event) => {
    const earlier = VWEH.getHandler(widgetId, event);
    return () => VWEH.registerHandler(widgetId, event, earlier);
  });

/** What a test lets hear of changes of the address, such as a whole page, would open its screens in later tests, too. */
export const keepSubscribers = (): Restore =>
  undoCalls(
    CommManager,
    'registerHandler',
    (event, namespace, scope) => () => CommManager.removeHandler(event, namespace, scope),
  );

const isGroup = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

/** The test runner has its own members on the window. */
const isOurs = (name: string) => !name.startsWith('__');

const membersOf = (holder: object): [string, unknown][] =>
  Object.entries(Object.getOwnPropertyDescriptors(holder))
    .filter(([name, { writable }]) => writable && isOurs(name))
    .map(([name, { value }]) => [name, value]);

/** A test sets flags and mocks. Whatever else is new may be of a module that has loaded late. */
const isOfTest = (value: unknown) => typeof value === 'boolean' || vi.isMockFunction(value);

/** Keeps the members of the window, of the root object and of its groups. Tests replace some of them. */
export function keepMembers(): Restore {
  const kept = new Map<object, [string, unknown][]>([[window, membersOf(window)]]);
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
