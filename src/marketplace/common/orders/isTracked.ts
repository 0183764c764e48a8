const trackedModes = ['Courier', 'India Post', 'Transport'];

/** Only with these modes of dispatch does a consignment have a number, and a page to track it. */
export const isTracked = (mode: unknown): boolean => trackedModes.includes(String(mode));
