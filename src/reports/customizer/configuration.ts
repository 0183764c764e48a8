import type { ToolConfiguration } from '#workspace/contract/widgetFrame';

/** The endings that make the ids of the tabs' containers out of the base id. */
export const containerIds = {
  filter: '_Tab-1-Container',
  axis: '_Tab-2-Container',
  pivot: '_Tab-3-Container',
} as const;

export type ContainerId = (typeof containerIds)[keyof typeof containerIds];

/** The panel adds members to its host's record, and passes it to every global handler. */
export interface Configuration extends ToolConfiguration {
  /** The record itself, so that a handler can read it in either form. */
  config?: Configuration;
  baseId: string;
  /** The container of the active tab. */
  containerId: ContainerId;
  /** The ids of the columns in each tab. The fields of the pivot are only known from their rows. */
  draggedColumns: Record<ContainerId, string[]>;

  /** Removes the children with this class from the element. */
  killChilren?(holder: Element, className: string): void;

  /** The chart's current columns, for the function that builds a row. */
  xColumns?: { id: string; dp?: string }[];
  yColumns?: { id: string; dp?: string; py?: string; sy?: string }[];
  /** The ids of the columns that the user has moved to each axis. */
  xAxis?: string[];
  yAxis?: string[];
  toggleClass?(event: { currentTarget: unknown }): void;
  handleChange?(event: unknown, choice: HTMLSelectElement): void;
}

/** A column as its box describes it. */
export interface PlacedColumn {
  id: string;
  displayNameKey: string;
}

export const baseIdOf = ({ VIEW_MD, widgetID }: ToolConfiguration): string =>
  `${VIEW_MD?.VIEW_ID}_${widgetID}`;
