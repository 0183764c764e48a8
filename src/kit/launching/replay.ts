/** An event that a launch repeats on the widget that it has opened. */
export interface ReplayedEvent {
  eventType?: string;
  /** The index of the row in a list. */
  row_index?: number | string;
  /** Without a column, the row's first cell counts. */
  colId?: string;
  /** Names a node of a tree or an org chart. */
  nodeId?: string;
}

interface Replay {
  target: 'cell' | 'drillDown' | 'node' | 'buttons';
  taps: 1 | 2;
}

const rowTaps = new Map<string, Replay['taps']>([
  ['rowclick', 1],
  ['cellclick', 1],
  ['rowdblclick', 2],
  // The metadata of older screens has this spelling.
  ['rowdblclcik', 2],
  ['celldblclick', 2],
]);

const groupTaps = new Map<string, Replay['taps']>([
  ['groupclick', 1],
  ['groupdblclick', 2],
]);

/** Returns what to tap for an event, and how often. */
export function replayOf(eventType = '', viewType = ''): Replay | undefined {
  if (eventType === 'bbuttonclick') return { target: 'buttons', taps: 1 };
  if (eventType === 'drilldown') return { target: 'drillDown', taps: 1 };
  const hasNodes = ['TREE', 'ORG'].includes(viewType);
  const taps = rowTaps.get(eventType) ?? (hasNodes ? groupTaps.get(eventType) : undefined);
  return taps && { target: hasNodes ? 'node' : 'cell', taps };
}
