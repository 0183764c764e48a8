import type { HelperOptions, TemplateDelegate } from 'handlebars';
import { vq } from '../../core/root';
import type { MenuNode } from '../../metadata/holders/menu';
import { engine } from '../../workspace/templates/engine';
import { bundleText } from './bundleText';

declare global {
  interface VqLib {
    /** The leaves of the workspace menus by their ids, for whoever runs an entry. */
    menudata: Record<string, MenuNode>;
  }
}

vq.lib.menudata = Object.create(null);

/** The block of the latest call with one. It draws the deeper levels of a tree too. */
let treeBlock: TemplateDelegate = () => '';

/** What the templates of all bindings call. Each must be here before the first template draws. */
engine.registerHelper({
  condchk(this: unknown, one: unknown, other: unknown, { fn, inverse }: HelperOptions) {
    return one === other ? fn(this) : inverse(this);
  },
  recursive(nodes: unknown[] | undefined, { fn }: Partial<HelperOptions>) {
    treeBlock = fn ?? treeBlock;
    const block = treeBlock;
    return (nodes ?? []).map((node) => block(node)).join('');
  },
  /** Changes the record itself, but gives it no new field. */
  updateObjValue(record: Record<string, unknown>, field: string, value: unknown) {
    if (record[field]) record[field] = value;
    return '';
  },
  'display-name': (bundleKey: string, key: string, options: HelperOptions) =>
    bundleText(bundleKey, key, key, options),
  updateMenuData(leaf: MenuNode) {
    vq.lib.menudata[leaf.item_id] = leaf;
    return '';
  },
});
