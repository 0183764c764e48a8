import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { type NodeFormatter, type NodeRecord, type OrgNode, readNode } from './orgNode';

/**
 * Holds the nodes of one chart in one list. A node stands after the one above it, and a structure that is cut
 * off stands at the end.
 */
export class OrgNodes {
  model: OrgNode[] = [];
  /** Is the id of the next node. */
  nid = 1;
  nodeTextFormatorHandler: NodeFormatter = (_data, _visibility, id) => String(id);

  /** Adds all that the server has sent, each node before those below it. */
  func(records: NodeRecord[], parent?: OrgNode): void {
    for (const record of records) {
      const { nid: id } = this;
      record.id = id;
      const place = { id, pid: parent?.id ?? 0, level: parent ? parent.level + 1 : 0 };
      const read = readNode(record, place);
      const node = {
        ...read,
        instDetail: record.instDetail ?? ' ',
        flow: parent ? Number(record.flow) || 3 : 3,
        text: this.nodeTextFormatorHandler(read.node, record.visibility, id),
      };
      this.nid += 1;
      this.model.push(node);
      if (parent) parent.child += 1;
      this.func(record.children || [], node);
    }
  }

  /** Adds one node below another, or a root below 0. Below a node that has gone there is no place. */
  addNewNode(record: NodeRecord, pid: number): void {
    const { nid: id } = this;
    const parent = this.find(pid);
    if (pid !== 0 && !parent) return;
    this.nid += 1;
    const read = readNode(record, { id, pid, level: parent ? parent.level + 1 : 0 });
    if (parent) parent.child += 1;
    this.insertInToModel(
      read.node
        ? { ...read, flow: 3, text: this.nodeTextFormatorHandler(read.node, record.visibility, id) }
        : { ...read, text: String(id) },
    );
  }

  /** Puts a node after its last sibling, else after its parent, else at the end. */
  insertInToModel(node: OrgNode): void {
    const { model } = this;
    let before = model.findLastIndex(({ pid }, position) => position > 0 && pid === node.pid);
    if (before < 0) before = model.findLastIndex(({ id }) => id === node.pid);
    model.splice(before < 0 ? model.length : before + 1, 0, node);
  }

  find(id: number | string): OrgNode | undefined {
    const wanted = Number(id);
    return this.model.find((node) => node.id === wanted);
  }

  /** Returns the node's id and those of all nodes below it, level by level. */
  getChildIds(id: number): number[] {
    const below = this.childrenById();
    const ids = [id];
    // The list grows while it is read.
    for (const one of ids) for (const child of below.get(one) ?? []) ids.push(child.id);
    return ids;
  }

  /** Returns the nodes directly below each node. The roots stand under 0. */
  childrenById(): Map<number, OrgNode[]> {
    const children = new Map<number, OrgNode[]>();
    for (const node of this.model) {
      const siblings = children.get(node.pid);
      if (siblings) siblings.push(node);
      else children.set(node.pid, [node]);
    }
    return children;
  }

  getCompleteNode({ id }: { id: number }): [node: OrgNode | null, parent: OrgNode | null] {
    const node = this.find(id) ?? null;
    return [node, (node && this.find(node.pid)) ?? null];
  }

  /** Makes a structure of its own of the node and all below it. Returns whether there was one to cut off. */
  detachNodes(id: number): boolean {
    const [node, parent] = this.getCompleteNode({ id });
    if (!node || !parent) return false;
    parent.child -= 1;
    this.segregate(node);
    return true;
  }

  /** Puts a structure below a node. Returns why that is not possible, and then nothing has changed. */
  selectTargetNode(sourceId: number, targetId: number): string | undefined {
    if (sourceId === targetId) {
      const text = frameworkText(
        'ERR_ATTACHED_TO_ITSELF',
        'recursive attaching not possible{0} and {1}',
      );
      return format(text, sourceId, targetId);
    }
    if (this.getChildIds(sourceId).includes(targetId)) {
      return frameworkText('ERR_SAME_STRUCTURE', 'can not be attached to the same structure');
    }
    const [source, target] = [this.find(sourceId), this.find(targetId)];
    if (!source || !target) return undefined;
    const moved = this.segregate(source);
    target.child += 1;
    source.pid = targetId;
    this.model.splice(-moved.length);
    for (const node of moved) {
      node.level += target.level + 1;
      this.insertInToModel(node);
    }
    return undefined;
  }

  /** Removes the node and all below it. Returns whether it was there. */
  deleting(id: number): boolean {
    const [node, parent] = this.getCompleteNode({ id });
    if (!node) return false;
    if (parent) parent.child -= 1;
    const moved = this.segregate(node);
    this.model.splice(-moved.length);
    return true;
  }

  /** Keeps how a node looks for the next drawing. */
  storeSetting<Name extends 'backgroundColor' | 'collapseFlag'>(
    id: number,
    name: Name,
    value: OrgNode[Name],
  ): void {
    const node = this.find(id);
    if (node) node[name] = value;
  }

  /** Moves the node and all below it to the end, with the node as a root. */
  private segregate(root: OrgNode): OrgNode[] {
    const ids = new Set(this.getChildIds(root.id));
    const moved = this.model.filter((node) => ids.has(node.id));
    const { level } = root;
    for (const node of moved) node.level -= level;
    root.pid = 0;
    this.model = [...this.model.filter((node) => !ids.has(node.id)), ...moved];
    return moved;
  }
}
