const suffix = '_MVH';

/** The id of a widget's header, under which the state store keeps the chosen view. */
export const headerIdOf = (widgetId: string): string => widgetId + suffix;

export const widgetOfHeader = (headerId: string): string => headerId.slice(0, -suffix.length);

/** The id of a widget's grid. */
export const gridIdOf = (widgetId: string): string => `${widgetId}__GRID`;
