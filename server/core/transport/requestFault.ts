/** A request that asks for something unknown. Its message is what the app shows. */
export class RequestFault extends Error {}
