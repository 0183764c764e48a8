/** The foundation, lowest layer first. Each layer imports only the ones before it. */
const foundation = ['core', 'device', 'metadata', 'workspace', 'forms', 'kit'];

/** The UI bindings. No page has the code of more than one. */
export const bindings = ['phone', 'desktop', 'touch', 'web'];

/** These layers stand side by side on the foundation, and none of them imports another. */
const upper = [...bindings, 'marketplace', 'reports'];

const app = [...foundation, ...upper];

/** The layers that each layer may import. All but `server` and `test` are folders of `src`. */
export const layers = {
  ...Object.fromEntries(foundation.map((name, index) => [name, foundation.slice(0, index)])),
  ...Object.fromEntries(upper.map((name) => [name, foundation])),
  modules: app,
  pages: [...app, 'modules'],
  server: [],
  test: [...app, 'modules', 'server'],
};

/** The layers that may import jQuery. */
export const jQueryLayers = ['kit', ...upper, 'test'];

/** The parts of the kit that work on the page. The rest of the kit and all of `forms` are rules. */
export const pageParts = [
  'actions/',
  'charts/adapter/',
  'charts/drawing/',
  'charts/engine/',
  'document/',
  'fields/',
  'files/',
  'leaving/',
  'map/',
  'orgChart/',
  'responsive/',
  'templateHelpers/',
  'tree/',
  'viewBase.ts',
];
