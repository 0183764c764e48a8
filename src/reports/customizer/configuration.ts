import type { ToolConfiguration } from '#workspace/contract/widgetFrame';

/** The id of a tab's container is the base id with one of these. */
export const containerIds = {
  filter: '_Tab-1-Container',
  axis: '_Tab-2-Container',
  pivot: '_Tab-3-Container',
} as const;

export type ContainerId = (typeof containerIds)[keyof typeof containerIds];

/** The panel extends its host's record in place, and hands it to every global handler. */
export interface Configuration extends ToolConfiguration {
  /** Is the record itself, so that a handler may take it in either form. */
  config?: Configuration;
  baseId: string;
  /** Names the active tab. */
  containerId: ContainerId;
  /** Holds the ids of the columns in each tab. The pivot's fields are known only by their rows. */
  draggedColumns: Record<ContainerId, string[]>;

  /** Removes those children of the holder that have the class. */
  killChilren?(holder: Element, className: string): void;

  /** These hold the chart's present columns for the builder of a row. */
  xColumns?: { id: string; dp?: string }[];
  yColumns?: { id: string; dp?: string; py?: string; sy?: string }[];
  /** These hold the ids of the columns that the user has turned to each axis. */
  xAxis?: string[];
  yAxis?: string[];
  toggleClass?(event: { currentTarget: unknown }): void;
  handleChange?(event: unknown, choice: HTMLSelectElement): void;
}

/** The builder of a row gets this of a column's box. */
export interface PlacedColumn {
  id: string;
  displayNameKey: string;
}

export const baseIdOf = ({ VIEW_MD, widgetID }: ToolConfiguration): string =>
  `${VIEW_MD?.VIEW_ID}_${widgetID}`;
