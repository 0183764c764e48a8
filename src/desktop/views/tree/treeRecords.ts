import { isArray } from '#core/values/kinds';
import { labelOf } from '#kit/views/hierarchy';

/** A record of the server, which contains those below it. Its other values are kept for business code. */
export interface TreeRecord {
  id?: string;
  /** The values by column. */
  data: Record<string, unknown>;
  /** Missing, or the text "null", for a leaf. */
  children?: TreeRecord[] | 'null' | null;
  STRUCTURE_GROUP_ID?: string;
  /** The name of a look that a node can have. */
  uiProvider?: unknown;

  topNode?: boolean;
  textData?: string;
  /** The node's label. */
  text?: string;
  /** The record itself. */
  textDetails?: TreeRecord;
  leaf?: boolean;
  expanded?: boolean;
  details?: unknown[];
}

export const childrenOf = ({ children }: TreeRecord): TreeRecord[] =>
  isArray(children) ? children : [];

/** Sets the label of a record, and of all below it, from the columns on show. */
export function labelRecord(record: TreeRecord, columns: string[]): TreeRecord {
  record.textData = labelOf(record, columns);
  for (const child of childrenOf(record)) labelRecord(child, columns);
  return record;
}

/** Adds the settings of a node to a record that has its label, and to all below it. The defaults are for branches. */
export function prepareRecord(record: TreeRecord, defaults?: object): TreeRecord {
  const { children } = record;
  const isLeaf = !children || children === 'null';
  Object.assign(record, { text: record.textData, textDetails: record, details: [] });
  if (isLeaf) record.leaf = true;
  else Object.assign(record, { expanded: true }, defaults);
  for (const child of childrenOf(record)) prepareRecord(child, defaults);
  return record;
}
