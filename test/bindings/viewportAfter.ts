import { VLCR } from '#core/registries/componentRegistry';

/** Loads a module as the app does and tells which binding's viewport is found then. */
Object.assign(globalThis, {
  async viewportAfter(module: string) {
    await import(/* @vite-ignore */ `/fulfilment/module/${module}.js`);
    return VLCR.createInstance({ VIEW_TYPE: 'VIEWPORT' }, { elem: document.body });
  },
});
