/** All lengths are pixels. */
export interface ChartSettings {
  nodeWidth: number;
  nodeHeight: number;
  /** Is the gap between two boxes. */
  interNode: number;
  interLevel: number;
  /** Is the gap between two structures. */
  interChart: number;
  chartLeftMargin: number;
  chartTopMargin: number;
  nodeLeftMargin: number;
  nodeRightMargin: number;
}

export const defaultSettings: ChartSettings = {
  nodeWidth: 160,
  nodeHeight: 60,
  interNode: 20,
  interLevel: 101,
  interChart: 40,
  chartLeftMargin: 21,
  chartTopMargin: 21,
  nodeLeftMargin: 0,
  nodeRightMargin: 0,
};

/** A smaller value would leave no room for texts or lines, and is ignored. */
export const lowerLimits = {
  nodeWidth: 80,
  nodeHeight: 40,
  interChart: 10,
  interLevel: 100,
  interNode: 10,
  chartLeftMargin: 20,
};
