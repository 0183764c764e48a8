/**
 * Reads a property's computed value from the body, without surrounding spaces.
 */
export const drawnStyle = (property: string) =>
  getComputedStyle(document.body).getPropertyValue(property).trim();
