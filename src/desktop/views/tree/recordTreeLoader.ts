import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { listValueIn } from '#core/store/listAnswer';
import { decode } from '#core/values/encoding';
import { isArray } from '#core/values/kinds';
import { visibleColumns } from '#kit/views/hierarchy';
import type { Answer } from '../../toolkit/requests/request';
import {
  type AfterNodes,
  TreeLoader,
  type TreeLoaderSettings,
} from '../../toolkit/tree/treeLoader';
import { TreeNode } from '../../toolkit/tree/treeNode';
import type { RecordTree } from './recordTree';
import { childrenOf, labelRecord, prepareRecord, type TreeRecord } from './treeRecords';

/** The class for each look that a record can choose. By default a long label takes several lines. */
const looks: Record<string, string> = { MULTI_LINE: 'vq-tree-lines', SINGLE_LINE: '' };

const lookOf = ({ uiProvider }: TreeRecord): string | undefined =>
  looks[Object.hasOwn(looks, String(uiProvider)) ? String(uiProvider) : 'MULTI_LINE'];

export interface RecordTreeLoaderSettings extends TreeLoaderSettings {
  explorertree?: RecordTree;
  /** The data of all records that have others below them. */
  defaultDataConfig?: object;
}

/**
 * Makes nodes of the nested records of a widget, which all come in one answer. It also fires "answer" before it reads
 * one, and "treeDataIndicator" (true) if that has no list of records.
 */
export class RecordTreeLoader extends TreeLoader {
  explorertree?: RecordTree;
  defaultDataConfig?: object;

  constructor(settings?: RecordTreeLoaderSettings) {
    super(settings);
  }

  /** Only the settings of a node are copied, since a record may have fields of any name. */
  createNode(record: TreeRecord): TreeNode {
    const { id, text, expanded } = record;
    const node = new TreeNode({ id, text, expanded, cls: lookOf(record) });
    node.attributes = record as object as TreeNode['attributes'];
    node.appendChild(childrenOf(record).map((child) => this.createNode(child)));
    return node;
  }

  override processResponse(
    answer: Partial<Answer> & { responseData?: unknown },
    node: TreeNode,
    callback?: AfterNodes,
    scope: unknown = node,
  ): void {
    this.fireEvent('answer');
    try {
      const given = answer.responseData ?? decode(answer.responseText ?? '');
      const { ALL_RECORDS } = listValueIn<TreeRecord>(given);
      const records = this.insertDefaultDataConfig(ALL_RECORDS === '' ? [] : ALL_RECORDS);
      node.replaceChildren(records.map((record) => this.createNode(record)));
    } catch (error) {
      LOGGER.error('The records of a tree cannot be read.', error);
      this.handleFailure(answer, node, callback, scope);
      return;
    }
    this.fireEvent('load', this, node, answer);
    callback?.call(scope, node);
  }

  /** Prepares the records at the top of the tree. */
  insertDefaultDataConfig(records?: TreeRecord[]): TreeRecord[] {
    if (!isArray(records)) {
      this.fireEvent('treeDataIndicator', true);
      throw new Error('The answer has no list of records.');
    }
    return records.map((record) => this.iterateNodes(Object.assign(record, { topNode: true })));
  }

  iterateNodes(record: TreeRecord): TreeRecord {
    const { VIEW_MD = {} } = this.explorertree?.owner?.viewConf ?? {};
    return prepareRecord(
      this.getTreeLabel(record, visibleColumns(VIEW_MD)),
      this.defaultDataConfig,
    );
  }

  getTreeLabel(record: TreeRecord, columns: string[]): TreeRecord {
    return labelRecord(record, columns);
  }
}

publish('vq.treeview.TreeLoader', RecordTreeLoader);
