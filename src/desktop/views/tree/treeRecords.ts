import { isArray } from '#core/values/kinds';
import { labelOf } from '#kit/views/hierarchy';

/** The server nests a record with those below it so. Its other values stay in it, for business code. */
export interface TreeRecord {
  id?: string;
  /** Holds the values by column. */
  data: Record<string, unknown>;
  /** Is missing, or the text "null", for a leaf. */
  children?: TreeRecord[] | 'null' | null;
  STRUCTURE_GROUP_ID?: string;
  /** Names one of the looks that a node can have. */
  uiProvider?: unknown;

  topNode?: boolean;
  textData?: string;
  /** Is the node's label. */
  text?: string;
  /** Is the record itself. */
  textDetails?: TreeRecord;
  leaf?: boolean;
  expanded?: boolean;
  details?: unknown[];
}

export const childrenOf = ({ children }: TreeRecord): TreeRecord[] =>
  isArray(children) ? children : [];

/** Names a record, and all below it, by the columns on show. */
export function labelRecord(record: TreeRecord, columns: string[]): TreeRecord {
  record.textData = labelOf(record, columns);
  for (const child of childrenOf(record)) labelRecord(child, columns);
  return record;
}

/** Gives a record that has its label, and all below it, what a node needs. The defaults are for branches. */
export function prepareRecord(record: TreeRecord, defaults?: object): TreeRecord {
  const { children } = record;
  const isLeaf = !children || children === 'null';
  Object.assign(record, { text: record.textData, textDetails: record, details: [] });
  if (isLeaf) record.leaf = true;
  else Object.assign(record, { expanded: true }, defaults);
  for (const child of childrenOf(record)) prepareRecord(child, defaults);
  return record;
}
