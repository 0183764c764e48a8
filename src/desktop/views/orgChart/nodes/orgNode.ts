import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';

/** The values of a node by column, or the empty text. */
export type NodeData = Record<string, unknown> | '';

/** Returns what a node has in a column, as the user reads it. The server writes character references into texts. */
export const valueIn = (data: NodeData, column: string): string =>
  htmlDecode(data === '' ? '' : data[column]);

/** The server sends this for one node, with the nodes below it. */
export interface NodeRecord {
  text?: NodeData;
  /** Some servers send the values here, as they do for trees. */
  data?: NodeData;
  children?: NodeRecord[] | '';
  toolTip?: unknown;
  instDetail?: string;
  suspended?: unknown;
  visibility?: unknown;
  typeOfStr?: string;
  uniqueness?: unknown;
  nodetype?: string;
  dbid?: unknown;
  flow?: unknown;
  /** Is written when the record is loaded. */
  id?: number;
}

/** One box of an org chart. */
export interface OrgNode {
  id: number;
  /** Is the id of the node above, and 0 for a root. */
  pid: number;
  level: number;
  /** Counts the nodes directly below. */
  child: number;
  node: NodeData;
  /** Is the markup that the box shows. */
  text: string;
  instDetail: string;
  toolTip?: string;
  suspended: string;
  visibility: number;
  /** "EL", "ABT" or "INVEST" decides on the look of the lines. */
  typeOfStr: string;
  uniqueness: string;
  nodetype: string;
  dbid: number;
  flow?: number;
  /** The drawing writes where the box stands, counted from the side where reading starts. */
  x: number;
  y: number;
  collapseFlag?: number;
  backgroundColor?: string;
}

/** Returns the markup of a node. */
export type NodeFormatter = (data: NodeData, visibility: unknown, id: number) => string;

/** Servers leave a missing value out, or write a text in its place. */
const known = (value: unknown): boolean => !isEmpty(value) && value !== 'undefined';

const textOr = (value: unknown, fallback: string): string =>
  known(value) ? String(value) : fallback;

/** Describes a node that has its place, but not its markup yet. */
export function readNode(record: NodeRecord, place: Pick<OrgNode, 'id' | 'pid' | 'level'>) {
  const { text, data, toolTip, instDetail, suspended, visibility, typeOfStr } = record;
  return {
    ...place,
    child: 0,
    node: text || data || ('' as const),
    instDetail: instDetail ?? '',
    ...(known(toolTip) && { toolTip: String(toolTip) }),
    suspended: textOr(suspended, ''),
    visibility: known(visibility) ? Number(visibility) : 2,
    typeOfStr: isEmpty(typeOfStr) ? 'EL' : typeOfStr,
    uniqueness: textOr(record.uniqueness, 'true'),
    nodetype: textOr(record.nodetype, ''),
    dbid: Number(record.dbid) || -1,
    x: 0,
    y: 0,
  };
}
