const suffix = '_PORTLET';

/** A frame is named after its widget. */
export const frameIdOf = (widgetId: string): string => `${widgetId}${suffix}`;

export const widgetIdOf = (frameId = ''): string => frameId.split(suffix)[0] ?? '';
