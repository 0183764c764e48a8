const suffix = '_MVH';

/** The header of a widget has this id, and the state store keeps the chosen view under it. */
export const headerIdOf = (widgetId: string): string => widgetId + suffix;

export const widgetIdOf = (headerId: string): string => headerId.slice(0, -suffix.length);

/** The grid of a widget has this id. */
export const gridIdOf = (widgetId: string): string => `${widgetId}__GRID`;
