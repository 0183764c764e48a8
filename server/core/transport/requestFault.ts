/** Thrown when a request asks for something unknown. The app shows the message. */
export class RequestFault extends Error {}
