import { publish } from '#core/registries/publish';
import type { HierarchyNode } from '#kit/views/hierarchy';

/** Tells where one record stands in a hierarchy. Server scripts link records of their own with it. */
export class OrgRecord {
  readonly id: HierarchyNode['id'];
  readonly data: HierarchyNode['data'];
  readonly children: HierarchyNode[] = [];
  /** The id of the record above this one, or -1. */
  readonly parentID: unknown;
  /** Stands for this record among the children of that one. */
  readonly dsObj: HierarchyNode;

  constructor({ id, data }: HierarchyNode, { parentColumn = '' }: { parentColumn?: string }) {
    this.id = id;
    this.data = data;
    this.parentID = data?.[parentColumn] || -1;
    this.dsObj = { id, children: [], data };
  }
}

publish('vq.lib.orgUtil', OrgRecord);
