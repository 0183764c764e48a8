import type { Plugin } from 'vite';

/** Vite runs each import on demand through the functions of this module, which load its style sheets first. */
const preloading = '\0vite/preload-helper.js';

const importing = `
  export const __vitePreload = (load) => load();
  export const __vitePreloadThunk = async (load) => (await load())?.();
`;

/** Leaves out that step. Each script carries its styles, so there is nothing to load before it. */
export const importsOnDemand = (): Plugin => ({
  name: 'imports-on-demand',
  enforce: 'pre',
  load: (id) => (id === preloading ? importing : undefined),
});
