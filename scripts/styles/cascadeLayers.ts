import type { Plugin } from 'vite';
import { liesIn } from '../bundle/liesIn.ts';
import { layers } from '../layers.mjs';

/** A later layer wins over an earlier one. A theme stands in no layer, and so wins over all. */
const order = ['libraries', ...layers.modules];

/** Puts each style sheet into the cascade layer of its folder, so it does not matter which loads first. */
export function cascadeLayers(): Plugin {
  return {
    name: 'cascade-layers',
    enforce: 'pre',
    transform: {
      filter: { id: /\.css$/ },
      handler(css, file) {
        const folder = order.find((name) => liesIn(`src/${name}`, file)) ?? 'libraries';
        // A sub-layer loses to its parent, so a component wins over the general classes of its own layer.
        const layer = liesIn(`src/${folder}/styles`, file) ? `${folder}.general` : folder;
        return { code: `@layer ${order.join(', ')}; @layer ${layer} { ${css} }`, map: null };
      },
    },
  };
}
