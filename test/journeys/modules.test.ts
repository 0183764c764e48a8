import { readdirSync, readFileSync } from 'node:fs';
import { expect, it, onTestFinished } from 'vitest';
import { moduleTables } from '#metadata/moduleLoading/downloadProvider';
import '#metadata/moduleLoading/desktopModules';
import '#metadata/moduleLoading/phoneModules';
import '#metadata/moduleLoading/touchModules';
import '#metadata/moduleLoading/webModules';
import { bindings } from '../../scripts/layers.mjs';
import { openApp } from './app';
import { findMissingNames, scriptNames } from './scriptNames';
import { findFaultySubclasses } from './subclasses';

const modules = readdirSync('src/modules').map((file) => ({
  id: file.replace('.ts', ''),
  code: readFileSync(`src/modules/${file}`, 'utf8'),
}));

const namedBy = (framework: string) => Object.values(moduleTables[framework] ?? {}).flat();
const namedByAny = new Set(Object.keys(moduleTables).flatMap(namedBy));

/**
 * Returns the modules in the binding's table, and those that are in no table and contain no code of another binding.
 */
function modulesFor(binding: string, framework: string): string[] {
  const others = bindings.filter((one) => one !== binding);
  const free = modules.filter(
    ({ id, code }) => !namedByAny.has(id) && !others.some((one) => code.includes(`'#${one}/`)),
  );
  return [...new Set([...namedBy(framework), ...free.map(({ id }) => id)])];
}

/** Names that start like this are replaced on purpose. */
const replacements = [
  // Two layouts have heads and feet with the same names. A page only loads one of them.
  '{"COMPONENT":"menuheader","APPLICATION_FW":"JQM"}',
  '{"COMPONENT":"menufooter","APPLICATION_FW":"JQM"}',
  // The core and the workspaces also serve pages without a binding. If a binding has its own version, that counts.
  'vq.Dialog',
  'vq.datePreferences',
  'vq.extend',
  'vq.jsutil.loadContextApp',
  'vq.templateManager',
  // The folder is only known after the start has read the settings.
  'vq.util.getFWTemplatePath',
  // The web pages draw some of the shared fields differently.
  'vq.lib.formElement.',
];

/** Runs in the page before its scripts, and records each class and fixed name that another one replaces. */
function watchReplacements(): void {
  const replaced: string[] = [];
  const watch = (holder: object, path: string): object =>
    new Proxy(holder, {
      set(target, name, value) {
        const fullName = `${path}.${String(name)}`;
        const earlier = Reflect.get(target, name);
        if (earlier instanceof Object && earlier !== value) replaced.push(fullName);
        // An object that is still empty will get further names.
        const isHolder = value?.constructor === Object && Object.keys(value).length === 0;
        return Reflect.set(target, name, isHolder ? watch(value, fullName) : value);
      },
    });
  const root = watch({}, 'vq');
  for (const name of ['core', 'util', 'lib', 'env', 'comm', 'filters', 'jsutil']) {
    Reflect.set(root, name, {});
  }
  Object.assign(globalThis, { replaced, vq: root });
  Object.defineProperty(globalThis, 'VLCR', {
    configurable: true,
    set(registry: typeof VLCR) {
      const { registerCmp, findCmp } = registry;
      registry.registerCmp = (criteria, ...rest) => {
        if (findCmp(criteria)) replaced.push(JSON.stringify(criteria));
        registerCmp(criteria, ...rest);
      };
      Object.defineProperty(globalThis, 'VLCR', { value: registry });
    },
  });
}

it.each([
  ['phone', 'JQTBS', undefined],
  ['desktop', 'EXT', 'desk1'],
  ['touch', 'JQM', 'touch1'],
  ['web', 'JQUI', 'web1'],
])(
  'all modules of the %s binding load on its page, none takes the place of another, and scripts find all names and can extend each class',
  async (binding, framework, user) => {
    const { page, context, errors, startAtHome, atRest, close } = await openApp();
    onTestFinished(close);
    await context.addInitScript(watchReplacements);
    await startAtHome({}, '', user);
    await page.waitForFunction("globalThis.WUXDOWNLOADMGR?.downloadedNodes.includes('VQ_READY')");
    await atRest();
    const wanted = modulesFor(binding, framework);
    // The marketplace's scripts ask for these by name, whatever the binding.
    const named = await page.evaluate(() =>
      vq.downloadProvider.getMergedArray([
        'FORM_FRAMEWORK',
        'FORM_CONTAINER_FRAMEWORK',
        'jqtbs_FORM_CONTAINER_FRAMEWORK',
      ]),
    );
    expect(wanted).toEqual(expect.arrayContaining(named));
    await page.evaluate(
      (ids) => new Promise<void>((resolve) => WUXDOWNLOADMGR.requestScripts(ids, resolve)),
      wanted,
    );
    const loaded = await page.evaluate<string[]>('WUXDOWNLOADMGR.downloadedNodes');
    expect(wanted.filter((id) => !loaded.includes(id))).toEqual([]);
    expect(errors).toEqual([]);
    const replaced = await page.evaluate<string[]>('replaced');
    const isMeant = (name: string) => replacements.some((one) => name.startsWith(one));
    expect(replaced.filter((name) => !isMeant(name))).toEqual([]);
    // Some code follows the first screen by a few seconds.
    const missingNames = () => page.evaluate(findMissingNames, scriptNames(binding));
    await expect.poll(missingNames, { timeout: 10_000 }).toEqual([]);
    const { count, faults } = await page.evaluate(findFaultySubclasses);
    expect(count).toBeGreaterThan(100);
    expect(faults).toEqual([]);
  },
);
