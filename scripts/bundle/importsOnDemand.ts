import type { Plugin } from 'vite';

/** Vite runs each import on demand through the functions of this module, which load its style sheets first. */
const preloading = '\0vite/preload-helper.js';

const importing = `
  export const __vitePreload = async (load) => {
    try {
      return await load();
    } catch (error) {
      dispatchEvent(new Event('outdated'));
      throw error;
    }
  };
  export const __vitePreloadThunk = async (load) => (await __vitePreload(load))?.();
`;

/**
 * Leaves out that step. Each script carries its styles, so there is nothing to load before it. If a script doesn't come,
 * the window raises "outdated", since a new build may have replaced it.
 */
export const importsOnDemand = (): Plugin => ({
  name: 'imports-on-demand',
  enforce: 'pre',
  load: (id) => (id === preloading ? importing : undefined),
});
