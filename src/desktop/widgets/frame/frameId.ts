const suffix = '_PORTLET';

/** The id of a frame comes from the id of its widget. */
export const frameIdOf = (widgetId: string): string => `${widgetId}${suffix}`;

export const widgetOfFrame = (frameId = ''): string => frameId.split(suffix)[0] ?? '';
