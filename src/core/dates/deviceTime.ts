/** Returns the device's time in the form of the server's times, "DD/MM/YYYY HH:mm:ss". */
export const deviceTime = (): string => new Date().toLocaleString('en-GB').replace(',', '');
