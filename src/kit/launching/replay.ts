/** An event that a launch repeats on the widget that it has reached. */
export interface ReplayedEvent {
  eventType?: string;
  /** Holds the place of the row in a list. */
  row_index?: number | string;
  /** The row's first cell counts when no column is named. */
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
  // So it stands in the metadata of older screens.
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
