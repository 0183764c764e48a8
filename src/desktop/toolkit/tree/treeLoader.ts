import type { RequestParams } from '#core/server/requestConfig';
import { Emitter, type EmitterSettings } from '../base/emitter';
import { NewestRequest } from '../requests/newestRequest';
import type { Answer } from '../requests/request';
import type { TreeNode } from './treeNode';

export interface TreeLoaderSettings extends EmitterSettings {
  /** The address of the request. Without it, the controller answers. */
  url?: string;
  requestMethod?: string;
  /** Fields of each request. */
  baseParams?: RequestParams;
}

export type AfterNodes = (this: unknown, node: TreeNode) => void;

/**
 * Asks the server for the nodes below one, whose id it sends as `node`. It fires "beforeload" (loader, node),
 * then "load" or "loadexception" (loader, node, answer).
 */
export abstract class TreeLoader extends Emitter {
  url?: string;
  requestMethod?: string;
  baseParams?: RequestParams;
  declare private requests: WeakMap<TreeNode, NewestRequest>;

  constructor(settings?: TreeLoaderSettings) {
    super(settings);
  }

  override construct(settings?: TreeLoaderSettings): void {
    super.construct(settings);
    this.requests = new WeakMap();
  }

  /** The callback also runs after a failure. The nodes then stay as they are. */
  load(node: TreeNode, callback?: AfterNodes, scope?: unknown): void {
    this.fireEvent('beforeload', this, node);
    const request = this.requests.get(node) ?? new NewestRequest(this);
    this.requests.set(node, request);
    request.send({
      url: this.url,
      method: this.requestMethod,
      params: { ...this.baseParams, node: node.id },
      mustHave: 'response',
      take: (answer) => this.processResponse(answer, node, callback, scope),
      fail: (answer) => this.handleFailure(answer, node, callback, scope),
    });
  }

  /** Turns an answer into the nodes below one. */
  abstract processResponse(
    answer: Partial<Answer>,
    node: TreeNode,
    callback?: AfterNodes,
    scope?: unknown,
  ): void;

  protected handleFailure(
    answer: Partial<Answer>,
    node: TreeNode,
    callback?: AfterNodes,
    scope: unknown = node,
  ): void {
    this.fireEvent('loadexception', this, node, answer);
    callback?.call(scope, node);
  }
}
