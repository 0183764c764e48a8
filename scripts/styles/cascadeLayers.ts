import path from 'node:path';
import type { Plugin } from 'vite';
import { liesIn } from '../bundle/liesIn.ts';
import { layers } from '../layers.mjs';

const appLayers = layers.modules.map((name) => `src/${name}`);

/**
 * Puts each style sheet into the cascade layer of its folder, so the order of loading does not matter. A later folder
 * overrides an earlier one. A theme is in no layer, and so overrides all.
 */
export function cascadeLayers(folders = appLayers): Plugin {
  const order = ['libraries', ...folders.map((folder) => path.basename(folder))];
  return {
    name: 'cascade-layers',
    enforce: 'pre',
    transform: {
      filter: { id: /\.css$/ },
      handler(css, file) {
        const folder = folders.find((one) => liesIn(one, file));
        const name = folder ? path.basename(folder) : 'libraries';
        // A sub-layer is overridden by its parent, so a component overrides the general classes of its own layer.
        const layer = folder && liesIn(`${folder}/styles`, file) ? `${name}.general` : name;
        return { code: `@layer ${order.join(', ')}; @layer ${layer} { ${css} }`, map: null };
      },
    },
  };
}
