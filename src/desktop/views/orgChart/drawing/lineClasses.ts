import type { OrgNode } from '../nodes/orgNode';
import type { OrgNodes } from '../nodes/orgNodes';

interface LineClasses {
  vertical: string;
  horizontal: string;
  /** Leads to a suspended node. */
  dotted: string;
}

/** A structure's type has its own lines. */
const looks: Record<string, LineClasses> = {
  EL: { vertical: 'line', horizontal: 'lineHori', dotted: 'dottedLine' },
  ABT: { vertical: 'lineAbt', horizontal: 'lineHoriAbt', dotted: 'dottedLineAbt' },
  INVEST: { vertical: 'blackLine', horizontal: 'blackHoriLine', dotted: 'dottedBlackLine' },
};

export const plainLines = looks.EL as LineClasses;

/** Nodes of several types share black lines. */
function sharedLook(children: OrgNode[]): LineClasses | undefined {
  const types = new Set(children.map(({ typeOfStr }) => typeOfStr));
  if (types.has('INVEST') || (types.has('EL') && types.has('ABT'))) return looks.INVEST;
  return types.has('EL') ? looks.EL : types.has('ABT') ? looks.ABT : undefined;
}

/** Returns the class of each line by the id of its element. The lines under the first node stay plain. */
export function lineClasses(nodes: OrgNodes): Map<string, string> {
  const classes = new Map<string, string>();
  const children = nodes.childrenById();
  for (const { id, typeOfStr, suspended } of nodes.model.slice(1)) {
    const own = looks[typeOfStr];
    if (own) classes.set(`sblock${id}`, suspended === 'true' ? own.dotted : own.vertical);
    const shared = sharedLook(children.get(id) ?? []);
    if (!shared) continue;
    classes.set(`hori${id}`, shared.horizontal);
    classes.set(`fblock${id}`, shared.vertical);
  }
  return classes;
}
