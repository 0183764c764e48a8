import type { HelperOptions, TemplateDelegate } from 'handlebars';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import type { MenuNode } from '#metadata/holders/menu';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { engine, escapeWritten } from '#workspace/templates/engine';
import { cleanMarkup, contentMarkup } from '../document/markup/cleanMarkup';
import { conditions } from './conditions';
import { rowHelpers } from './rowHelpers';
import { templateText } from './templateText';
import { valueHelpers } from './valueHelpers';

declare global {
  interface VqLib {
    /** The leaves of the workspace menus by their ids, for the code that runs an entry. */
    menudata: Record<string, MenuNode>;
  }
}

vq.lib.menudata = Object.create(null);

/** The block of the latest call that had one. It also draws the deeper levels of a tree. */
let treeBlock: TemplateDelegate = () => '';

type Members = Record<string | number, unknown> | null | undefined;

/**
 * The templates of all bindings call these helpers, so they are registered before the first
 * template is drawn.
 */
engine.registerHelper({
  ...conditions,
  ...rowHelpers,
  ...valueHelpers({
    getOf: (list: Members, position: number) => list?.[position],
    getValOf: (list: Members[] | undefined, position: number, key: string) =>
      list?.[position]?.[key],
    valObj: (column: string, record: Members) => record?.[column],
  }),
  /** The server may send the empty text in place of an empty list. */
  recursive(nodes: unknown[] | '' | null | undefined, { fn }: Partial<HelperOptions>) {
    treeBlock = fn ?? treeBlock;
    const block = treeBlock;
    return (nodes || []).map((node) => block(node)).join('');
  },
  /** Changes the record itself, but adds no new field to it. */
  updateObjValue(record: Record<string, unknown>, field: string, value: unknown) {
    if (record[field]) record[field] = value;
    return '';
  },
  /** Sets a value that later parts of the same template read. */
  setVariable(name: string, value: unknown, { data }: HelperOptions) {
    data.root[name] = value;
    return '';
  },
  /** Many screens call this, and users send the log by mail, so it logs no values. */
  debug(this: unknown) {
    LOGGER.log('Local Context ====================>', Object.keys(Object(this)).join(', '));
    return '';
  },
  /** Inserts a text in which the server may have written character references. */
  writtenText: (text: unknown) => new engine.SafeString(escapeWritten(text)),
  /** Inserts a server's text as markup. Three braces are only for markup of our own. */
  cleanMarkup: (text: unknown) => new engine.SafeString(cleanMarkup(String(text ?? ''))),
  /** Does the same for the content of a widget or a form. */
  contentMarkup: (text: unknown) => new engine.SafeString(contentMarkup(String(text ?? ''))),
  getFromBundle(key: string, options: HelperOptions) {
    const workspace = workspaceMetadata.getWorkSpaceById(workspaceMetadata.getCurrentWorkspaceId());
    return templateText(workspace?.BUNDLE_KEY ?? '', key, key, options);
  },
  'display-name': (bundleKey: string, key: string, options: HelperOptions) =>
    templateText(bundleKey, key, key, options),
  updateMenuData(leaf: MenuNode) {
    vq.lib.menudata[leaf.item_id] = leaf;
    return '';
  },
});
