import { VLCR } from '#core/registries/componentRegistry';

/** Loads a module as the app does, and returns which binding's viewport is found afterwards. */
Object.assign(globalThis, {
  async viewportAfter(module: string) {
    await import(/* @vite-ignore */ `/fulfilment/module/${module}.js`);
    return VLCR.createInstance({ VIEW_TYPE: 'VIEWPORT' }, { elem: document.body });
  },
});
